/*
 * Picks the entry whose layout matches the current one and blends its two values by the screen's
 * shape.
 */
#include "presentation/layouts/VYKPlayfieldSpacingValues.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/data/Fields.h"
#include "presentation/screens/KVNUIManager.h"

void VYKPlayfieldSpacingValues::DeclareFields(FieldList& fields)
{
    fields.Add("playfieldHorizontalSize", &VYKPlayfieldSpacingValues::playfieldHorizontalSize);
}

void VYKPlayfieldSpacingValues::PlayfieldSpacingValue::DeclareFields(FieldList& fields)
{
    fields.Add("targetLayout", &PlayfieldSpacingValue::targetLayout);
    fields.Add("minValue", &PlayfieldSpacingValue::minValue);
    fields.Add("maxValue", &PlayfieldSpacingValue::maxValue);
}

float VYKPlayfieldSpacingValues::PlayfieldSpacingValue::GetSpacingValue() const
{
    constexpr float NARROW = 4.0f / 3, WIDE = 16.0f / 9;
    const Screen& screen = Engine::instance().screen();
    // The casts prevent a whole-number division, which would turn 16:9 into 1. A screen held
    // upright has less than 1 and so gets `minValue`.
    const float aspect = static_cast<float>(screen.width()) / static_cast<float>(screen.height());
    // An aspect of 1.6 lies 0.6 of the way from 4:3 to 16:9, so values of 10 and 20 give 16.
    return glm::mix(minValue, maxValue, std::clamp((aspect - NARROW) / (WIDE - NARROW), 0.0f, 1.0f));
}

float VYKPlayfieldSpacingValues::GetValueForBestMatch(const std::vector<PlayfieldSpacingValue>& entries)
{
    if (entries.empty())
        return 0;
    const auto suits = [](const PlayfieldSpacingValue& entry)
    { return KVNLayout::IsMatch(entry.targetLayout, KVNUIManager::currentLayout()); };
    // The search stops at the first match, so a narrow layout must stand before a wider one that
    // also matches it.
    const auto match = std::ranges::find_if(entries, suits);
    return (match != entries.end() ? *match : entries.back()).GetSpacingValue();
}
