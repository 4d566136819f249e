/*
 * Binds the map's settings to named data fields and derives two values from them: the size for the
 * orthographic cameras and the next level that gets a blocker. The blocker search reads its
 * settings through virtual getters, so a subclass that overrides them changes its result.
 */
#include "events/map/VYKSagaMapDefinitions.h"

REGISTER_DATA(VYKSagaMapDefinitions);

void BlockerExcludeRange::DeclareFields(FieldList& fields)
{
    fields.Add("startLevel", &BlockerExcludeRange::startLevel);
    fields.Add("endLevel", &BlockerExcludeRange::endLevel);
}

void VYKSagaMapDefinitions::DeclareFields(FieldList& fields)
{
    DataObject::DeclareFields(fields);
    fields.Add("defaultNodeFontSize", &VYKSagaMapDefinitions::defaultNodeFontSize);
    fields.Add("reducedNodeFontSize", &VYKSagaMapDefinitions::reducedNodeFontSize);
    fields.Add("reducedNodeFontSizeLevelStart", &VYKSagaMapDefinitions::reducedNodeFontSizeLevelStart);
    fields.Need("nodeButton", &VYKSagaMapDefinitions::nodeButton);
    fields.Need("nodeButtonBadge", &VYKSagaMapDefinitions::nodeButtonBadge);
    fields.Need("nodeButtonDecoration", &VYKSagaMapDefinitions::nodeButtonDecoration);
    fields.Need("levelMarker", &VYKSagaMapDefinitions::levelMarker);
    fields.Need("levelBlocker", &VYKSagaMapDefinitions::levelBlocker);
    fields.Add("blockerLevelsDistance", &VYKSagaMapDefinitions::blockerLevelsDistance);
    fields.Add("blockerExclusionMode", &VYKSagaMapDefinitions::blockerExclusionMode);
    fields.Add("excludedBlockerLevels", &VYKSagaMapDefinitions::excludedBlockerLevels);
    fields.Add("playfieldSpacingValues", &VYKSagaMapDefinitions::playfieldSpacingValues);
    fields.Add("orthgraphicCameraSizingConstant", &VYKSagaMapDefinitions::orthgraphicCameraSizingConstant);
}

float VYKSagaMapDefinitions::GetOrthographicSize() const
{
    return playfieldSpacingValues.GetPlayfieldHorizontalSize() * orthgraphicCameraSizingConstant;
}

int VYKSagaMapDefinitions::GetBlockerTargetLevel(int highestLevel) const
{
    const int distance = GetBlockerLevelsDistance();
    // Blockers sit one level after each multiple of the distance. With a distance of 10, level 10
    // gives 11 and level 11 gives 21, so the result lies above the given level.
    int candidate = distance * ((highestLevel - 1) / distance + 1) + 1;
    // The ranges must ascend, because a moved candidate is checked only against the later ones.
    // With a distance of 10 and levels 20 to 23 excluded, 21 becomes 31 under SkipPosition and 24
    // under NextLevel.
    for (const auto& [startLevel, endLevel] : GetBlockerExcludeLevels())
        if (candidate >= startLevel && candidate <= endLevel)
            candidate = GetBlockerExclusionMode() == BlockerExclusionMode::SkipPosition
                            ? distance * (endLevel / distance + 1) + 1
                            : endLevel + 1;
    return candidate;
}
