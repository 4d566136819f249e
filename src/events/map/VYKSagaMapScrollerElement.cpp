/*
 * Keeps a run of consecutive levels in step with its node and road objects, and can be given
 * another run later. OnCurrentIndexUpdated hands the levels out. The lookups, ShowLevelsUpTo and
 * UpdateNodeButtons then read the level back from the nodes, so they depend on its having run
 * first. Nodes and roads are matched by position, and the road list may be shorter than the node
 * list. The current level and the theme are asked of the map above, not kept here.
 */
#include "events/map/VYKSagaMapScrollerElement.h"

#include <algorithm>

#include "core/flow/KVNLogger.h"
#include "engine/data/Fields.h"
#include "presentation/screens/KVNUIManager.h"

REGISTER_COMPONENT(VYKSagaMapScrollerElement);

void VYKSagaMapScrollerElement::DeclareFields(FieldList& fields)
{
    VYKVerticalScrollerElement::DeclareFields(fields);
    fields.Need("levelNodes", &VYKSagaMapScrollerElement::levelNodes);
    fields.Need("pathSegments", &VYKSagaMapScrollerElement::pathSegments);
    fields.Add("decorationLocations", &VYKSagaMapScrollerElement::decorationLocations);
    fields.Add("topDecorationHeightOffset", &VYKSagaMapScrollerElement::topDecorationHeightOffset);
    fields.Add("bottomDecorationHeightOffset", &VYKSagaMapScrollerElement::bottomDecorationHeightOffset);
}

void VYKSagaMapScrollerElement::DoFirstUpdate()
{
    VYKVerticalScrollerElement::DoFirstUpdate();
    const auto theme = map().GetSagaMapTheme();
    // Without a theme the exception is logged and nodes and roads do not get their Init.
    if (!theme)
        return KVNLogger::LogException(
            std::runtime_error("Could not find VYKSagaMapWeeklyEventsWorldSpaceConfigData! We only support weekly "
                               "events config data for saga map at the moment."));
    for (const auto& node : levelNodes)
        node->Init();
    for (const auto& segment : pathSegments)
        segment->Init();
    // The colours come last, once the roads have had their Init.
    RefreshPathColors();
}

VYKSagaMapLevelNode* VYKSagaMapScrollerElement::GetNode(int levelIndex) const
{
    const auto found = std::ranges::find_if(
        levelNodes, [&](const Ref<VYKSagaMapLevelNode>& node) { return node->levelIndex() == levelIndex; });
    return found == levelNodes.end() ? nullptr : found->get();
}

VYKSagaMapPathSegment* VYKSagaMapScrollerElement::GetPathSegment(int levelIndex) const
{
    // Only positions that have both a node and a road are searched, so a last node without a road
    // gives null.
    for (std::size_t index = 0; index < std::min(levelNodes.size(), pathSegments.size()); ++index)
        if (levelNodes[index]->levelIndex() == levelIndex)
            return pathSegments[index].get();
    return nullptr;
}

void VYKSagaMapScrollerElement::OnCurrentIndexUpdated(int nodeIndex, bool infinite)
{
    // Kept so that Refresh can repeat this call with the same flag.
    isInfinite = infinite;
    // On its way to the current level the player has still to walk the road there.
    const int lastUnlockedLevel = map().currentLevel() - (map().isUnlockNextLevelTransitionInProgress() ? 1 : 0);
    for (std::size_t index = 0; index < levelNodes.size(); ++index)
    {
        // Indices count from 0 and names from 1: with nodeIndex 10 the third node gets index 12
        // and the name "Level 13".
        const int levelIndex = nodeIndex + static_cast<int>(index);
        levelNodes[index]->SetLevelData(levelIndex);
        levelNodes[index]->object().name = "Level " + std::to_string(levelIndex + 1);
        // With current level 5, the road leaving level 4 is open (4 >= 5 fails) and the one
        // leaving level 5 is locked. During the transition the limit is 4, so the road leaving
        // level 4 is still locked and can be filled.
        if (index < pathSegments.size())
            pathSegments[index]->SetLockedState(levelIndex + 1 >= lastUnlockedLevel);
    }
}

void VYKSagaMapScrollerElement::ShowLevelsUpTo(int lastLevel)
{
    for (std::size_t index = 0; index < levelNodes.size(); ++index)
    {
        const int level = levelNodes[index]->levelNumber();
        // With lastLevel 10, the node of level 10 is shown but its road is not, as it would lead
        // to 11. Numbers below 1 stay hidden.
        levelNodes[index]->object().SetActive(level >= 1 && level <= lastLevel);
        if (index < pathSegments.size())
            pathSegments[index]->object().SetActive(level >= 1 && level < lastLevel);
    }
}

void VYKSagaMapScrollerElement::UpdateNodeButtons(
    const std::vector<int>& badgeNodes, const std::vector<int>& decorationNodes, bool sagaMapShown)
{
    using enum VYKSagaMapLevelNodeButton::NodeType;
    const auto contains = [](const std::vector<int>& levels, int level)
    { return std::ranges::find(levels, level) != levels.end(); };
    for (const auto& node : levelNodes)
    {
        const int level = node->levelNumber();
        // The badge is tested first, so a level found in both lists gets the badge.
        node->SetNodeButton(contains(badgeNodes, level)        ? Badge
                            : contains(decorationNodes, level) ? Decoration
                                                               : Normal,
            sagaMapShown);
    }
}

void VYKSagaMapScrollerElement::RefreshAllNodeButtonState()
{
    for (const auto& node : levelNodes)
        node->RefreshAllNodeButtonTypeStates();
}

void VYKSagaMapScrollerElement::RefreshPathColors()
{
    // Without a theme the roads keep the colours they have.
    if (const auto theme = map().GetSagaMapTheme())
        for (const auto& segment : pathSegments)
            segment->SetPathColors(theme->mapPathColor, theme->mapPathFilledColor);
}

void VYKSagaMapScrollerElement::CancelPossibleButtonClicks()
{
    for (const auto& node : levelNodes)
        if (node->button())
            node->button()->CancelButtonClick();
}

void VYKSagaMapScrollerElement::HookIntoPointerEvents(
    PointerCallback onPointerDown, PointerCallback onPointerUp, PointerCallback onDrag, NodeCallback onNodeClicked)
{
    for (const auto& node : levelNodes)
        node->HookIntoPointerEvents(onPointerDown, onPointerUp, onDrag, onNodeClicked);
}

const SceneObject& VYKSagaMapScrollerElement::GetDecorationTransformForNode(const VYKSagaMapLevelNode& node) const
{
    // The search below needs at least one place, as its result is dereferenced. The element itself
    // stands in, so the caller still gets a valid reference.
    if (decorationLocations.empty())
    {
        KVNLogger::LogErrorFormat(
            "There is no place for the decoration of level index {0}. Add decorationLocations to {1}.",
            node.levelIndex(), originalName());
        return object();
    }
    // Only x and y count, so a difference in depth does not change which place is nearest.
    const auto distance = [&](const Ref<SceneObject>& place)
    { return glm::distance(Vector2(place->position()), Vector2(node.object().position())); };
    return **std::ranges::min_element(decorationLocations, {}, distance);
}

float VYKSagaMapScrollerElement::GetDecorationNodeElementOffset(int nodeIndex) const
{
    const KVNLayout& layout = KVNUIManager::currentLayout();
    const VYKSagaMapLevelNode* node = GetNode(nodeIndex);
    // The null test on the node must stay ahead of the calls on its button.
    if (layout.device != LayoutDevices::Phone || layout.orientation != LayoutOrientations::Landscape || !node ||
        !node->button() || node->button()->type() != VYKSagaMapLevelNodeButton::NodeType::Decoration)
        return 0;
    // A place level with the element or below it takes the bottom offset. So does an element
    // without places, because its own position is then compared with itself.
    return GetDecorationTransformForNode(*node).position().y > object().position().y ? topDecorationHeightOffset
                                                                                     : bottomDecorationHeightOffset;
}
