/*
 * Turns a figure's JSON file and its sheet into a Rig. Load makes a RigReader for the one file,
 * and its constructor does all the work in a fixed order: the sheet first, as texture coordinates
 * need its size, then the parts, then the clips, whose tracks are matched to parts by name. A part
 * with a box gets ribs, two at its sides or many along a Spine. Standard exceptions on the way
 * leave Load as a FieldError.
 */
#include "engine/motion/Rig.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include <nlohmann/json.hpp>

#include "engine/data/Fields.h"
#include "engine/files/Assets.h"
#include "engine/pictures/Texture.h"

namespace
{
using nlohmann::json;

/// So many units of the file are one of the figure.
constexpr float UNITS = 100;

/// A line through points, measured from its first one.
class Spine
{
public:
    explicit Spine(std::vector<Vector2> points) : points(std::move(points))
    {
        // Each entry is the way from the first point: (0, 0), (3, 0), (3, 4) give 0, 3 and 7. It
        // has to read the member, since the parameter of the same name has been moved from.
        for (std::size_t index = 1; index < this->points.size(); ++index)
            distances.push_back(distances.back() + glm::length(Step(index)));
    }

    float length() const { return distances.back(); }

    // Beyond either end it goes straight on along the first or last step, which DirectionAt needs
    // there. On the line (0, 0), (3, 0), (3, 4) a distance of 5 gives (3, 2), and -1 gives (-1,
    // 0).
    Vector2 PointAt(float distance) const
    {
        std::size_t next = 1;
        while (next + 1 < points.size() && distances[next] < distance)
            ++next;
        return points[next - 1] + glm::normalize(Step(next)) * (distance - distances[next - 1]);
    }

    /// Changes gradually, also where the points make corners.
    Vector2 DirectionAt(float distance) const
    {
        constexpr float REACH = 0.06f;
        return glm::normalize(PointAt(distance + REACH) - PointAt(distance - REACH));
    }

    // Adds up the cross products of neighbouring steps: one up and then one right gives -1, a turn
    // to the right. A straight line gives 0 and doesn't count as right.
    bool CurlsRight() const
    {
        float turn = 0;
        for (std::size_t index = 2; index < points.size(); ++index)
            turn += Step(index - 1).x * Step(index).y - Step(index - 1).y * Step(index).x;
        return turn < 0;
    }

private:
    Vector2 Step(std::size_t index) const { return points[index] - points[index - 1]; }

    std::vector<Vector2> points;
    std::vector<float> distances{0};
};

/// Turns a rig's file into the rig, part by part.
class RigReader
{
public:
    // Without a slash rfind gives npos, which wraps to 0 when 1 is added, so the folder is empty.
    explicit RigReader(const std::string& path) : folder(path.substr(0, path.rfind('/') + 1))
    {
        sheet = Texture::FromFile(folder + "sheet.svg", Assets::Read(folder + "sheet.svg"));
        rig->sheetSize = sheet->size() / UNITS;
        const json file = json::parse(Assets::Read(path));
        rig->pace = file.value("pace", 1.0f);
        for (const json& part : file.at("parts"))
            ReadPart(part);
        if (rig->uv.empty())
            throw std::runtime_error("No part has a box, so nothing would be seen");
        for (const json& animation : file.value("animations", json::array()))
            AddAnimation(AnimationClip::Load(animation.get<std::string>()));

        rig->material = std::make_shared<Material>(Look::Cat);
        rig->material->mainTexture = sheet;
    }

    const std::shared_ptr<Rig> rig = std::make_shared<Rig>();

private:
    /// From the file's units and directions to the figure's.
    static Vector2 Point(const json& place)
    {
        constexpr float FARTHEST = 200;
        const Vector2 point = Vector2(place.at(0).get<float>(), -place.at(1).get<float>()) / UNITS;
        // Put this way round it also refuses what isn't a number, as every such comparison is
        // false.
        if (!(glm::length(point) < FARTHEST))
            throw std::runtime_error("This place lies far outside: " + place.dump());
        return point;
    }

    int FindPart(const json& file, const char* field) const
    {
        if (!file.contains(field))
            return -1;
        // Only parts already read are here, so the index of a group or a replaced part is below
        // that of the part naming it.
        for (std::size_t index = 0; index < rig->parts.size(); ++index)
            if (rig->parts[index].name == file[field].get<std::string>())
                return static_cast<int>(index);
        throw std::runtime_error("No part before this one is called " + file[field].get<std::string>());
    }

    void ReadPart(const json& file)
    {
        Rig::Part part;
        part.name = file.at("name").get<std::string>();
        part.group = FindPart(file, "group");
        part.replaces = FindPart(file, "replaces");
        part.isHiddenAtRest = part.replaces >= 0 || file.value("hidden", false);
        part.pivot = Point(file.at("pivot"));
        // Sizes multiply down the groups: 0.5 within a group of 0.5 makes 0.25. The group's own is
        // complete, as it was read before.
        part.size = file.value("size", 1.0f) * (part.group < 0 ? 1 : rig->parts[part.group].size);
        if (file.contains("upright"))
            part.upright = Point(file["upright"]);
        if (file.contains("hinge"))
        {
            part.along = glm::normalize(Point(file["hinge"][0]) - Point(file["hinge"][1]));
            part.up = {-part.along.y, part.along.x};
            // Whichever end of the hinge comes first, up doesn't point down, while along keeps the
            // file's direction.
            if (part.up.y < 0)
                part.up = -part.up;
        }
        if (file.contains("box"))
            ReadDrawing(file, part);
        rig->parts.push_back(std::move(part));
    }

    void ReadDrawing(const json& file, Rig::Part& part)
    {
        const json& box = file["box"];
        const Vector2 topLeft = Point(box), bottomRight = Point({box.at(2), box.at(3)});
        // A box of [0, 10, 100, 95] gets two upright ribs, at x 0 and 1, with their middle at y
        // -0.525 and a half height of 0.425.
        const Vector2 half{0, (topLeft.y - bottomRight.y) / 2};
        if (file.contains("spine"))
            part.ribs = RibsAlong(ReadSpine(file["spine"], {topLeft.x, bottomRight.y}, {bottomRight.x, topLeft.y}));
        else
            part.ribs = {{topLeft - half, half}, {bottomRight + half, half}};

        // Two coordinates for each rib, the end at middle - half first, in the order of parts and
        // ribs; whoever reads uv has to count the same way. Adding the sheet's height makes v 0 at
        // its bottom and 1 at its top: on a sheet 1 high, a y of -0.1 becomes 0.9.
        const Vector2 onSheet = Point(file.at("sheet"));
        for (const Rig::Rib& rib : part.ribs)
            for (const Vector2 end : {rib.middle - rib.half, rib.middle + rib.half})
                rig->uv.push_back((end + onSheet + Vector2(0, rig->sheetSize.y)) / rig->sheetSize);

        const Rect area = Rect::FromEdges(topLeft.x, bottomRight.y, bottomRight.x, topLeft.y);
        // A width of 0 means that no drawing came before, and the area is taken as it is.
        rig->bounds =
            rig->bounds.width > 0
                ? Rect::FromEdges(std::min(rig->bounds.xMin(), area.xMin()), std::min(rig->bounds.yMin(), area.yMin()),
                      std::max(rig->bounds.xMax(), area.xMax()), std::max(rig->bounds.yMax(), area.yMax()))
                : area;
    }

    /// Tails end round: their drawing goes on beyond the line, as far as the box reaches.
    static Spine ReadSpine(const json& file, Vector2 lowest, Vector2 highest)
    {
        constexpr float ROUNDING = 0.135f;

        std::vector<Vector2> points;
        for (const json& point : file)
            points.push_back(Point(point));
        // Equal neighbours would make a step of no length, which has no direction.
        if (points.size() < 2 || std::adjacent_find(points.begin(), points.end()) != points.end())
            throw std::runtime_error("A spine needs two or more points, each different from the one before");
        const auto beyond = [&](Vector2 end, Vector2 before)
        { return glm::clamp(end + glm::normalize(end - before) * ROUNDING, lowest, highest); };
        // Both are worked out before the insertion, which shifts the points they come from.
        const Vector2 root = beyond(points[0], points[1]), tip = beyond(points.back(), points[points.size() - 2]);
        points.insert(points.begin(), root);
        points.push_back(tip);
        return Spine(std::move(points));
    }

    // The bend grows from 0 at 0.75 before the tip to 1 at the tip, by way of about 0.38 half way
    // between. For a line that curls right it is negative.
    static std::vector<Rig::Rib> RibsAlong(const Spine& spine)
    {
        constexpr float HALF_WIDTH = 0.125f;
        constexpr float LOOSE_LENGTH = 0.75f;  // the rest, towards the root, stands still
        // Wide strips would fray the outline where a tail bends.
        constexpr float DISTANCE = 0.08f, LOOSE_DISTANCE = 0.015f;

        std::vector<Rig::Rib> ribs;
        // The tip gets a rib too: nothing is left there, so step falls to 0 and the loop ends only
        // after adding it.
        for (float distance = 0, step = 1; step > 0; distance += step)
        {
            const float left = spine.length() - distance;
            step = std::min(left, left > LOOSE_LENGTH ? DISTANCE : LOOSE_DISTANCE);
            const Vector2 direction = spine.DirectionAt(distance);
            // Least where it begins: most tails turn round a corner there, and would be pinched.
            const float looseness = std::pow(std::max(0.0f, 1 - left / LOOSE_LENGTH), 1.4f);
            // A bend curls a tail further the way it curls already.
            ribs.push_back({spine.PointAt(distance), Vector2(-direction.y, direction.x) * HALF_WIDTH,
                spine.CurlsRight() ? -looseness : looseness});
        }
        return ribs;
    }

    void AddAnimation(AnimationClipPtr clip)
    {
        Rig::Animation animation{clip, {}};
        // The leads point at tracks inside the clip, which the animation holds beside them. A
        // track whose path fits no part leads nothing, and one with a star may lead several.
        for (const AnimationTrack& track : clip->tracks)
        {
            if (track.path.empty())
                animation.leads.push_back({&track, -1});
            for (std::size_t index = 0; index < rig->parts.size(); ++index)
                if (IsMeant(rig->parts[index].name, track.path))
                    animation.leads.push_back({&track, static_cast<int>(index)});
        }
        rig->animations.push_back(std::move(animation));
    }

    // A path is a single name here, without levels: "ear*" fits both "ear" and "earLeft".
    static bool IsMeant(std::string_view name, std::string_view path)
    {
        return path.ends_with('*') ? name.starts_with(path.substr(0, path.size() - 1)) : name == path;
    }

    std::string folder;
    std::shared_ptr<const Texture> sheet;
};
}  // namespace

std::shared_ptr<const Rig> Rig::Load(const std::string& path)
{
    try
    {
        // The rig is shared, so it outlives the reader, which is gone after this line.
        return RigReader(path).rig;
    }
    catch (const std::exception& problem)
    {
        throw FieldError(path + ": " + problem.what());
    }
}

// Of clips with the same name the first is found. The result points into animations and holds only
// as long as this rig does.
const Rig::Animation* Rig::FindAnimation(std::string_view name) const
{
    const auto found = std::find_if(
        animations.begin(), animations.end(), [&](const Animation& animation) { return animation.clip->name == name; });
    return found == animations.end() ? nullptr : &*found;
}
