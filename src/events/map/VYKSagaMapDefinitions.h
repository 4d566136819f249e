#pragma once

#include <vector>

#include "engine/data/DataObject.h"
#include "engine/data/Template.h"
#include "presentation/layouts/VYKPlayfieldSpacingValues.h"

/// What happens to a blocker that falls on a level which never carries one.
enum class BlockerExclusionMode
{
    SkipPosition,
    NextLevel
};

constexpr auto NamesOf(BlockerExclusionMode)
{
    using enum BlockerExclusionMode;
    return std::to_array<EnumName<BlockerExclusionMode>>({{SkipPosition, "SkipPosition"}, {NextLevel, "NextLevel"}});
}

/// Levels that never carry the blocker, both ends included.
struct BlockerExcludeRange
{
    static void DeclareFields(FieldList& fields);

    int startLevel = 0, endLevel = 0;
};

/// What the map is made of, whatever the event.
class VYKSagaMapDefinitions : public DataObject
{
public:
    static void DeclareFields(FieldList& fields);

    /// How large a level's number is at most, in the label's units.
    float FontSizeFor(int levelNumber) const
    {
        return levelNumber < reducedNodeFontSizeLevelStart ? defaultNodeFontSize : reducedNodeFontSize;
    }
    /// Half the height that the map's cameras see.
    float GetOrthographicSize() const;

    /// Levels from one blocker to the next; none comes when it is not above 0.
    virtual int GetBlockerLevelsDistance() const { return blockerLevelsDistance; }
    virtual BlockerExclusionMode GetBlockerExclusionMode() const { return blockerExclusionMode; }
    /// In ascending order.
    virtual const std::vector<BlockerExcludeRange>& GetBlockerExcludeLevels() const { return excludedBlockerLevels; }
    /// The first level above that one which gets a blocker. Only with a distance.
    int GetBlockerTargetLevel(int highestLevel) const;

    float defaultNodeFontSize = 12, reducedNodeFontSize = 9;
    int reducedNodeFontSizeLevelStart = 1000;
    TemplatePtr nodeButton, nodeButtonBadge, nodeButtonDecoration, levelMarker, levelBlocker;
    int blockerLevelsDistance = 0;
    BlockerExclusionMode blockerExclusionMode = BlockerExclusionMode::NextLevel;
    std::vector<BlockerExcludeRange> excludedBlockerLevels;
    VYKPlayfieldSpacingValues playfieldSpacingValues;
    float orthgraphicCameraSizingConstant = 12;
};
