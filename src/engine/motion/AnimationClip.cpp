/*
 * Reads animation clips from JSON assets and shares them by path. On the first request for a path,
 * Load has ReadClip parse the file, and ReadTrack, ReadCurve and ReadTint turn its parts into
 * keys, throwing on bad input. A broken track is logged and costs only itself; another error ends
 * the reading, and the clip keeps what it had got so far. Evaluate then mixes a tint's colours for
 * a given time.
 */
#include "engine/motion/AnimationClip.h"

#include <algorithm>
#include <map>

#include <nlohmann/json.hpp>

#include "engine/basics/Console.h"
#include "engine/data/ValueTypes.h"
#include "engine/files/Assets.h"

namespace
{
using nlohmann::ordered_json;

AnimationCurve ReadCurve(const ordered_json& keys)
{
    AnimationCurve curve;
    for (const auto& key : keys)
    {
        const auto numbers = key.get<std::vector<float>>();
        if (numbers.size() != 2 && numbers.size() != 4)
            throw std::invalid_argument("a key has two numbers or four");
        // Two keys at the same second are refused as well. LastSecondOf relies on this order when
        // it takes the last key as the latest.
        if (!curve.keys.empty() && numbers[0] <= curve.keys.back().time)
            throw std::invalid_argument("the keys are not in the order of their seconds");
        curve.keys.push_back({numbers[0], numbers[1]});
        if (numbers.size() == 4)
            curve.keys.back().inTangent = numbers[2], curve.keys.back().outTangent = numbers[3];
    }
    return curve;
}

AnimationTrack ReadTrack(const std::string& path, const std::string& propertyName, const ordered_json& keys)
{
    const auto property = EnumFromName<AnimatedProperty>(propertyName);
    if (!property)
        throw std::invalid_argument("no such property");
    return {path, *property, ReadCurve(keys)};
}

TintTrack ReadTint(const std::string& path, const ordered_json& keys)
{
    TintTrack tint{path, {}};
    for (const auto& key : keys)
        tint.keys.push_back({key.at(0).get<float>(), ParseText<Color>(key.at(1).get<std::string>())});
    return tint;
}

float LastSecondOf(const AnimationClip& clip)
{
    float last = 0;
    for (const AnimationTrack& track : clip.tracks)
        if (!track.curve.keys.empty())
            last = std::max(last, track.curve.keys.back().time);
    return last;
}

AnimationClip ReadClip(const std::string& file)
{
    AnimationClip clip;
    clip.name = std::filesystem::path(file).stem();
    try
    {
        const auto json = ordered_json::parse(Assets::Read(file));
        // A missing length throws, so such a clip stays without tracks.
        clip.length = json.at("length").get<float>();
        for (const auto& [path, properties] : json.at("tracks").items())
            for (const auto& [property, keys] : properties.items())
                try
                {
                    // Caught inside the loop, so that one bad track doesn't take the others with
                    // it.
                    clip.tracks.push_back(ReadTrack(path, property, keys));
                }
                catch (const std::exception& problem)
                {
                    Console::Error(file + ": " + path + ", " + property + ": " + problem.what());
                }
        if (json.contains("tints"))
            for (const auto& [path, keys] : json.at("tints").items())
                clip.tints.push_back(ReadTint(path, keys));
        if (json.contains("calls"))
            for (const auto& call : json.at("calls"))
                clip.calls.push_back({call.at(0).get<float>(), call.at(1).get<std::string>()});
        // Held in its first pose, a screen would never show its buttons.
        if (clip.length <= 0)
        {
            Console::Error(file + ": its length must be above 0");
            // The latest key of the tracks stands in: with tracks that end at 0.9 and 1.2 it
            // becomes 1.2. Without keys it is 0.
            clip.length = LastSecondOf(clip);
        }
    }
    catch (const std::exception& problem)
    {
        Console::Error(file + ": " + problem.what());
    }
    return clip;
}
}  // namespace

Color TintTrack::Evaluate(float time) const
{
    // The first key later than the time, so a time exactly on a key counts that key as passed.
    const auto next = std::ranges::find_if(keys, [&](const Key& key) { return key.time > time; });
    if (keys.empty())
        return Color::white;
    // Outside the keys the nearest colour holds: the first one before the start, the last one from
    // the final key on.
    if (next == keys.begin() || next == keys.end())
        return next == keys.end() ? keys.back().color : next->color;
    const Key& last = *std::prev(next);
    // The key before is not later than the time and the next one is, so the divisor is above 0.
    // Between keys at 0 and 0.2, time 0.05 mixes in a quarter of the next colour.
    return Mix(last.color, next->color, (time - last.time) / (next->time - last.time));
}

AnimationClipPtr AnimationClip::Load(const std::string& path)
{
    static std::map<std::string, AnimationClipPtr> loaded;
    // A reference into the map, so filling it below stores the clip. One whose reading failed is
    // stored too, and its file is not read again.
    AnimationClipPtr& clip = loaded[path];
    if (!clip)
        clip = std::make_shared<AnimationClip>(ReadClip(path));
    return clip;
}
