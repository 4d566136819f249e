/*
 * Turns the program's arguments into a CommandLine, and sets up the phone, the data folder and the
 * settings on the way. One table of options serves both Read and Help; its rows hold a name, the
 * kind of value, a meaning and a function that applies the value. Read first matches the arguments
 * with the table and only then applies them, so an unknown option or a lacking value stops it
 * before anything has changed. Functions throw UnfitValue for a value that doesn't fit, and Read
 * makes a message of it that names the option.
 */
#include "program/CommandLine.h"

#include <charconv>
#include <functional>
#include <map>
#include <stdexcept>

#include "device/Devices.h"
#include "device/Phone.h"
#include "device/services/RecordFile.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/web/WebAddress.h"

namespace
{
/// A value isn't what its option wants. Whoever reads the options says so, and what there is.
struct UnfitValue : std::exception
{
};

// Takes 0 to 20000 in plain digits. An empty text, "+5", "-1" and "30001" are all refused with
// UnfitValue.
int WholeNumber(std::string_view text)
{
    int number = 0;
    const auto [end, problem] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The parser stops without a problem at the first character that is no digit, so "12px" is
    // only caught by comparing the end.
    if (problem != std::errc() || end != text.data() + text.size() || number < 0 || number > 20'000)
        throw UnfitValue();
    return number;
}

/// "1080x2160"
Vector2Int Pair(std::string_view text, char separator)
{
    // Splits at the first separator. In "1x2x3" the right part becomes "2x3", which WholeNumber
    // then refuses.
    const std::size_t middle = text.find(separator);
    if (middle == std::string_view::npos)
        throw UnfitValue();
    return {WholeNumber(text.substr(0, middle)), WholeNumber(text.substr(middle + 1))};
}

// A name from the table of devices goes first; anything else has to be a size.
void SetDevice(CommandLine& line, const std::string& name)
{
    for (const NamedDevice& device : DEVICES)
        if (device.name == name)
        {
            line.device = device.facts;
            return;
        }
    // A side of 0 is raised to 1, so that no device is without an extent.
    const Vector2Int size = glm::max(Pair(name, 'x'), Vector2Int(1));
    // The shorter side goes first, however the size was written: "2340x1080" gives 1080 and 2340,
    // held sideways. This replaces all the facts of the device, including a density or insets set
    // before.
    line.device = {std::min(size.x, size.y), std::max(size.x, size.y)};
    if (size.x > size.y)
        line.held = ScreenOrientation::LandscapeLeft;
}

void SetSafeArea(CommandLine& line, const std::string& value)
{
    const Vector2Int insets = Pair(value, ',');
    line.device.topInset = insets.x;
    line.device.bottomInset = insets.y;
}

void SetServer(CommandLine& line, const std::string& value)
{
    // An address with a query or a fragment is refused even if it can be parsed. This error isn't
    // an UnfitValue, so it passes through Read with its own wording.
    if (!WebAddress::Parse(value) || value.find_first_of("?#") != std::string::npos)
        throw std::runtime_error("--server wants an address such as http://127.0.0.1:8099, not \"" + value + "\"");
    line.serverAddress = value;
}

bool IsCode(std::string_view text)
{
    // As unsigned char, because isalpha is undefined for the negative values that bytes beyond
    // ASCII can have as plain char.
    return text.size() == 2 && std::all_of(text.begin(), text.end(), [](unsigned char c) { return std::isalpha(c); });
}

/// "de_AT" would count as a country outside Europe.
void SetCountry(CommandLine&, const std::string& value)
{
    if (!value.empty() && !IsCode(value))
        throw UnfitValue();
    Phone::instance().country = value;
}

void SetLanguage(CommandLine&, const std::string& value)
{
    // Only the part before the first separator is checked: "pt_BR" passes because of "pt", while
    // "deutsch" fails. Without a separator the whole value is the code.
    if (!IsCode(value.substr(0, value.find_first_of("_-"))))
        throw UnfitValue();
    Phone::instance().language = value;
}

/// Not an empty one, as from a shell's variable that isn't set.
const std::string& Path(const std::string& value)
{
    if (value.empty())
        throw UnfitValue();
    return value;
}

/// One of the enumeration's names.
template <NamedEnum Enum>
void Choose(Enum& choice, const std::string& name)
{
    // An unknown name throws before the choice is overwritten.
    const std::optional<Enum> named = EnumFromName<Enum>(name);
    if (!named)
        throw UnfitValue();
    choice = *named;
}

void AddLaterLink(CommandLine& line, const std::string& value)
{
    const std::size_t middle = value.find(',');
    if (middle == std::string::npos)
        throw UnfitValue();
    line.laterDeepLinks.emplace_back(WholeNumber(value.substr(0, middle)), value.substr(middle + 1));
}

void TapNotification(CommandLine&, const std::string& codeOrPayload)
{
    // Digits alone are a request code; anything else, even an empty value, is the payload. A
    // number above 20000 is refused by WholeNumber and doesn't fall back to being a payload.
    if (!codeOrPayload.empty() && codeOrPayload.find_first_not_of("0123456789") == std::string::npos)
        Phone::instance().tappedNotification = WholeNumber(codeOrPayload);
    else
        Phone::instance().notificationPayload = codeOrPayload;
}

void AllowAdTracking(CommandLine&, const std::string& advertisingId)
{
    Phone::instance().advertisingId = advertisingId;
    Phone::instance().isAdTrackingLimited = false;
}

void SetAdParameters(CommandLine&, const std::string& path)
{
    // Path comes first, so an empty value is reported as unfit and not as a file that doesn't
    // exist.
    if (!std::filesystem::is_regular_file(Path(path)))
        throw std::runtime_error("There is no file " + path);
    Phone::instance().ads.parameterFile = path;
}

void SetData(CommandLine& line, const std::string& folder)
{
    DataFolder::Set(Path(folder));
    line.namesData = true;
}

void RecordInFile(CommandLine& line, const std::string& path)
{
    // The phone and the command line share the one record file, which lives as long as either of
    // them holds it.
    Phone::instance().recordSink = line.record = std::make_shared<RecordFile>(Path(path));
}

void ReplaceSetting(const std::string& assignment)
{
    // Splits at the first equals sign, so "a=b=c" sets a to "b=c", and "a=" sets it to an empty
    // value.
    const std::size_t middle = assignment.find('=');
    if (middle == std::string::npos)
        throw UnfitValue();
    const std::string name = assignment.substr(0, middle);
    // Only settings that exist can be replaced, so a mistyped name ends in an error instead of
    // going unnoticed.
    if (!Settings::Has(name))
        throw std::runtime_error("There is no setting \"" + name + "\"; see assets/settings");
    Settings::Replace(name, assignment.substr(middle + 1));
}

// One row of the table. Its value does two jobs: it is the placeholder in the help, and whether it
// is empty decides if Read takes the next argument as well.
struct Option
{
    std::string name;
    std::string value;  // empty for a switch
    std::string meaning;
    std::function<void(CommandLine& line, const std::string& value)> apply;

    // For "--density x" this gives: --density wants DPI, not "x": pixels an inch of that device.
    // When the value is lacking, the middle part is empty.
    std::string Demand(const std::string& instead) const { return name + " wants " + value + instead + ": " + meaning; }
};

const std::vector<Option>& Options()
{
    // Built at the first call and never changed, so pointers to its rows stay valid, as Read
    // needs. The order counts: --device overwrites the whole device, so rows that change a part of
    // it, such as --density and --safe-area, must stay below it.
    static const std::vector<Option> options = {
        {"--device", "NAME",
            "phone (usual), small-phone, long-phone, tablet, small-tablet, or a size such as 1080x2340", SetDevice},
        {"--density", "DPI", "pixels an inch of that device",
            [](auto& line, auto& value) { line.device.dotsPerInch = static_cast<float>(WholeNumber(value)); }},
        {"--safe-area", "TOP,BOTTOM", "pixels that a notch and a gesture bar take", SetSafeArea},
        {"--sideways", "", "hold the device sideways",
            [](auto& line, auto&) { line.held = ScreenOrientation::LandscapeLeft; }},
        {"--country", "XX", "where the player is, two letters such as GB; empty for unknown", SetCountry},
        {"--language", "XX", "the device's language, such as de or pt_BR", SetLanguage},
        {"--link", "ADDRESS", "the link that opens the game, such as game://launch?name=value",
            [](auto&, auto& value) { Phone::instance().launchLink = value; }},
        {"--deep-link", "ADDRESS", "the same for a link that the system itself hands over",
            [](auto& line, auto& value) { line.deepLink = value; }},
        {"--later-link", "SECONDS,ADDRESS", "one that comes while the game runs", AddLaterLink},
        {"--notification", "CODE|JSON",
            "a tap on a notification opens the game: a scheduled one's request code, or what it carries",
            TapNotification},
        {"--notifications", "HOW", "their permission: will-grant (usual), will-refuse, granted, refused; or absent",
            [](auto&, auto& value) { Choose(Phone::instance().notifications, value); }},
        {"--store-review", "HOW", "the store's review flow succeeds (usual), fails or is absent",
            [](auto&, auto& value) { Choose(Phone::instance().storeReview, value); }},
        {"--support-replies", "N", "so many replies from support are unread",
            [](auto&, auto& value) { Phone::instance().unreadSupportReplies = WholeNumber(value); }},
        {"--soft-navigation", "",
            "the system draws its back and home buttons on the screen; the game hides them unless --platform-level is "
            "below 19",
            [](auto&, auto&) { Phone::instance().hasSoftNavigationBar = true; }},
        {"--dont-keep-activities", "", "the developer option of that name is on",
            [](auto&, auto&) { Phone::instance().isDontKeepActivitiesOn = true; }},
        {"--platform-level", "N", "the phone's system level; 34 is usual",
            [](auto&, auto& value) { Phone::instance().platformLevel = WholeNumber(value); }},
        {"--network", "KIND", "None, Carrier or Local, whatever the machine has",
            [](auto& line, auto& value) { Choose(line.network.emplace(), value); }},
        {"--server", "URL", "ask that server, such as one of tools/serve, in place of the built-in one", SetServer},
        {"--advertising-id", "ID", "the player allows tracking, by this id", AllowAdTracking},
        {"--installed", "PACKAGE", "another app that is on the phone",
            [](auto&, auto& value) { Phone::instance().installedApps.insert(value); }},
        {"--ads", "SCENARIO", "how the ad library behaves, several with commas: " + AdScenario::ListNames(),
            [](auto&, auto& value) { Phone::instance().ads.Choose(value); }},
        {"--ad-params", "FILE", "the remote configuration, in place of assets/server/ad-params.json", SetAdParameters},
        {"--record", "FILE", "add all that analytics and crash reports are told to that file", RecordInFile},
        {"--data", "FOLDER", "keep the player's progress there", SetData},
        {"--files-dir", "FOLDER", "the phone has another folder for saves; a copy goes to the usual one",
            [](auto&, auto& value) { Phone::instance().filesDir = std::filesystem::absolute(Path(value)); }},
        {"--set", "NAME=VALUE", "replace a setting of assets/settings for this run",
            [](auto&, auto& value) { ReplaceSetting(value); }},
        {"--pictures", "",
            "open no window, leave pictures of what a new player would see, or the one who plays in --data",
            [](auto& line, auto&) { line.wantsPictures = true; }},
        {"--components", "", "list the components and data that files may name, with their fields",
            [](auto& line, auto&) { line.wantsComponents = true; }},
        {"--version", "", "tell the game's version", [](auto& line, auto&) { line.wantsVersion = true; }},
        {"--help", "", "tell all this", [](auto& line, auto&) { line.wantsHelp = true; }},
    };
    return options;
}
}  // namespace

CommandLine CommandLine::Read(const std::vector<std::string>& arguments)
{
    CommandLine line;
    // The first device of the table stands in until --device names another.
    line.device = DEVICES[0].facts;
    // In the order of the table: what changes the device comes after it.
    std::multimap<const Option*, std::string> chosen;
    for (auto argument = arguments.begin(); argument != arguments.end(); ++argument)
    {
        const auto option = std::find_if(
            Options().begin(), Options().end(), [&](const Option& known) { return known.name == *argument; });
        if (option == Options().end())
            throw std::runtime_error("There is no option " + *argument + "; --help tells them all");
        // With an empty $folder, "--data $folder --pictures" shouldn't play in a folder "--pictures".
        if (!option->value.empty() && (++argument == arguments.end() || argument->starts_with("--")))
            throw std::runtime_error(option->Demand(""));
        // For an option with a value, the check above has already moved on to it. When an option
        // is repeated, the multimap keeps its values in the order given: the last --country wins,
        // while each --later-link adds one more.
        chosen.emplace(&*option, option->value.empty() ? "" : *argument);
    }
    // The keys point into one vector, so going through them in ascending order follows the table
    // and not the order of the arguments.
    for (const auto& [option, value] : chosen)
        try
        {
            option->apply(line, value);
        }
        catch (const UnfitValue&)
        {
            // Only here are the option and its value both known, which is why the functions throw
            // an exception without a text.
            throw std::runtime_error(option->Demand(", not \"" + value + "\""));
        }
    return line;
}

std::string CommandLine::Help()
{
    std::string help;
    for (const Option& option : Options())
    {
        std::string start = "  " + option.name + (option.value.empty() ? "" : " " + option.value);
        // Meanings begin at column 26, or two spaces after a longer start: "--help" is padded to
        // 26 characters, while "--later-link SECONDS,ADDRESS" takes 30 with its indent and is
        // padded to 32.
        start.resize(std::max<std::size_t>(start.size() + 2, 26), ' ');
        help += start + option.meaning + "\n";
    }
    return help;
}
