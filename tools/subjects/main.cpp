/*
 * Runs the chosen subjects and turns what the player sees into PNG files, or into a list of text
 * findings when proofreading. Subjects enter themselves in a shared list while the program starts,
 * before main looks them up by name. Each show runs once per device shape, with a data folder and
 * a photographer of its own. The exit code is a failure if anything was thrown or found.
 */
#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <iostream>

#include "Subject.h"
#include "device/Phone.h"
#include "program/ScratchDataFolder.h"
#include "robots/Proofreader.h"
#include "server/StandInTransport.h"

namespace
{
const std::filesystem::path FOLDER = "pictures";
/// Instead of taking pictures, tell what is wrong with their texts in any language.
bool isProofreading = false;
int numFindings = 0;

// The device name is not owned: it points to a literal or into argv, both of which last until the
// program ends.
struct Shape
{
    const char* device;
    ScreenOrientation held;
};
std::vector<Shape> shapes = {
    {"phone", ScreenOrientation::Portrait},
    {"phone", ScreenOrientation::LandscapeLeft},
    {"tablet", ScreenOrientation::Portrait},
    {"tablet", ScreenOrientation::LandscapeLeft},
};

void Photograph(const std::string& name)
{
    const auto found = std::ranges::find(Subject::all(), name, &Subject::name);
    if (found == Subject::all().end())
        throw std::runtime_error("There is no subject " + name);
    const Subject& subject = **found;
    // A subject that gathers others has parts and no show. The parts run first, each under its own
    // name, which is also what their files are called after.
    for (const std::string& part : subject.parts)
        Photograph(part);
    if (!subject.show)
        return;

    for (const Shape& shape : shapes)
    {
        // Declared before the photographer, so it is destroyed after it and lasts as long as the
        // player runs.
        const ScratchDataFolder folder;
        Photographer photographer(name, shape.device, shape.held);
        subject.show(photographer);
    }
}

// Averages each square of shrink by shrink pixels into one. With a shrink of 3, part 5 is the
// third pixel of the second row. Columns and rows left over by the division are dropped: 700
// pixels become 233. The page must have room for the result at the corner.
void PasteSmaller(const Pixels& picture, int shrink, Pixels& page, Vector2Int corner)
{
    for (int y = 0; y < picture.height / shrink; ++y)
        for (int x = 0; x < picture.width / shrink; ++x)
        {
            glm::ivec4 sum{0};
            for (int part = 0; part < shrink * shrink; ++part)
            {
                const std::uint8_t* pixel = picture.At(x * shrink + part % shrink, y * shrink + part / shrink);
                sum += glm::ivec4(pixel[0], pixel[1], pixel[2], pixel[3]);
            }
            for (int channel = 0; channel < 4; ++channel)
                page.At(corner.x + x, corner.y + y)[channel] =
                    static_cast<std::uint8_t>(sum[channel] / (shrink * shrink));
        }
}

/// For scripts: every subject once, without those that only gather others.
void TellNames()
{
    for (const Subject* subject : Subject::all())
        if (subject->show)
            std::cout << subject->name << "\n";
}

void TellSubjects()
{
    std::cout << "usage: tools/pictures [--language de | --proofread] [--device 700x700] [--upright] SUBJECT...\n\n";
    for (const Subject* subject : Subject::all())
        std::cout << "  " << subject->name << ": " << subject->meaning << "\n";
}
}  // namespace

Photographer::Photographer(std::string subject, std::string_view device, ScreenOrientation held)
    : player(device), subject(std::move(subject)),
      shape(std::string(device) + (held == ScreenOrientation::Portrait ? "-upright" : "-sideways"))
{
    player.engine.screen().TurnDevice(held);
}

void Photographer::Take(const std::string& what)
{
    if (!isProofreading)
        return Save(player.Look(), what);
    for (const std::string& finding : Proofread(player))
    {
        std::cout << NameOf(what) << " " << finding << std::endl;
        ++numFindings;
    }
}

void Photographer::Film(int numFrames, const std::function<void(int frame)>& advance)
{
    constexpr int SHRINK = 3, FRAMES_EACH = 4;
    for (int frame = 0; frame < numFrames; ++frame)
    {
        advance(frame);
        // The count runs on from one call to the next, so the rhythm of four is kept when a
        // stretch such as 10 frames is no multiple of it. Time advances even for frames that are
        // not saved.
        if (++numFilmed % FRAMES_EACH != 0 || isProofreading)
            continue;
        const Pixels picture = player.Look();
        Pixels small(picture.width / SHRINK, picture.height / SHRINK);
        PasteSmaller(picture, SHRINK, small, {0, 0});
        // Starting at 1001 gives the numbers equal length, so that the files sort in the order of
        // filming.
        Save(small, std::to_string(1000 + numFilmed / FRAMES_EACH));
    }
}

void Photographer::TakeStrip(const std::string& what, const std::function<void(int picture)>& advance)
{
    constexpr int NUM_PICTURES = 12, SHRINK = 3, GAP = 6;
    const Screen& screen = player.engine.screen();
    // Twelve pictures make 6 by 2 when upright and 3 by 4 otherwise. A screen of 700 by 700 gives
    // a pitch of 239 and a strip of 711 by 950, with no gap at the outer edges.
    const int numColumns = screen.width() < screen.height() ? 6 : 3;
    const Vector2Int pitch = Vector2Int(screen.width(), screen.height()) / SHRINK + GAP;
    Pixels strip(pitch.x * numColumns - GAP, pitch.y * NUM_PICTURES / numColumns - GAP);
    for (int picture = 0; picture < NUM_PICTURES; ++picture)
    {
        // Done even when proofreading, though no strip is saved then, because later steps need the
        // state it leads to.
        advance(picture);
        PasteSmaller(player.Look(), SHRINK, strip, pitch * Vector2Int(picture % numColumns, picture / numColumns));
    }
    if (!isProofreading)
        Save(strip, what);
}

std::string Photographer::NameOf(const std::string& what) const
{
    return subject + (what.empty() ? "" : "-" + what) + "-" + shape;
}

void Photographer::Save(const Pixels& picture, const std::string& what) const
{
    const std::string& language = Phone::instance().language;
    const std::filesystem::path folder = language == "en" ? FOLDER : FOLDER / language;
    std::filesystem::create_directories(folder);
    const std::filesystem::path file = folder / (NameOf(what) + ".png");
    picture.SavePng(file);
    std::cout << file.string() << std::endl;
}

Subject::Subject(std::string name, std::string meaning, Show show)
    : name(std::move(name)), meaning(std::move(meaning)), show(std::move(show))
{
    // Keeps the address, so a subject must stay where it was made; those here live as constants
    // until the program ends.
    all().push_back(this);
}

Subject::Subject(std::string name, std::string meaning, std::vector<std::string> parts)
    : Subject(std::move(name), std::move(meaning), Show())
{
    this->parts = std::move(parts);
}

// Held inside the function so that it exists by the first registration, whichever file's subjects
// are constructed first.
std::vector<const Subject*>& Subject::all()
{
    static std::vector<const Subject*> subjects;
    return subjects;
}

int main(int argc, char** argv)
{
    try
    {
        Phone::instance().language = "en";
        std::vector<std::string> names;
        bool isUpright = false;
        for (int index = 1; index < argc; ++index)
        {
            const std::string argument = argv[index];
            if (argument == "--names")
            {
                TellNames();
                return EXIT_SUCCESS;
            }
            if (argument == "--proofread")
                isProofreading = true;
            else if (argument == "--upright")
                isUpright = true;
            else if (argument == "--language" && index + 1 < argc)
                Phone::instance().language = argv[++index];
            else if (argument == "--device" && index + 1 < argc)
            {
                const char* device = argv[++index];
                shapes = {{device, ScreenOrientation::Portrait}, {device, ScreenOrientation::LandscapeLeft}};
            }
            else
                names.push_back(argument);
        }
        if (names.empty())
        {
            TellSubjects();
            // Asking for nothing is a request for help; options without a subject are a mistake.
            return argc == 1 ? EXIT_SUCCESS : EXIT_FAILURE;
        }

        // After all arguments are read, so that --upright works before or after --device.
        if (isUpright)
            std::erase_if(shapes, [](const Shape& shape) { return shape.held != ScreenOrientation::Portrait; });
        StandInTransport::Install();
        for (const std::string& name : names)
            Photograph(name);
        return numFindings == 0 ? EXIT_SUCCESS : EXIT_FAILURE;
    }
    catch (const std::exception& problem)
    {
        std::cerr << problem.what() << std::endl;
        return EXIT_FAILURE;
    }
}
