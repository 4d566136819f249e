/*
 * Turns calls made in levels into calls on the scroller, which counts nodes from 0, and settles
 * what lies between: when a scroll becomes a jump, when the elements are laid out again and where
 * the blocker stands. Configure has to come first, because the marker and blocker calls read the
 * definitions it stores. SetSagaMapToLevel then places the strip, and the lookups by level find
 * what is on it at that moment.
 */
#include "events/map/VYKSagaMapWorldSpaceScrollView.h"

#include "engine/data/Fields.h"
#include "events/map/VYKISagaMap.h"

REGISTER_COMPONENT(VYKSagaMapWorldSpaceScrollView);

void VYKSagaMapWorldSpaceScrollView::DeclareFields(FieldList& fields)
{
    // Needed rather than added, since the methods here use the scroller without testing it for
    // null.
    fields.Need("scroller", &VYKSagaMapWorldSpaceScrollView::_scroller);
}

void VYKSagaMapWorldSpaceScrollView::Configure(
    std::shared_ptr<const VYKSagaMapDefinitions> definitions, std::function<void(int)> onNodeClicked)
{
    // Kept for later: ConfigureLevelMarker, InitializeLevelBlocker and UpdateBlockedLevel
    // dereference it unchecked.
    _sagaMapDefinitions = std::move(definitions);
    _scroller->Configure(std::move(onNodeClicked));
}

void VYKSagaMapWorldSpaceScrollView::SetUpBadgeCheckPointLocation(
    int numTotalLevels, const std::vector<int>& dealsToBadgeStatus)
{
    _scroller->SetUpBadgeCheckPointLocation(numTotalLevels, dealsToBadgeStatus);
}

void VYKSagaMapWorldSpaceScrollView::SetSagaMapToLevel(int currentLevel, int totalNumLevels,
    const std::vector<int>& dealsToBadgeStatus, bool updateElementPositions, bool sagaMapShown)
{
    SetUpBadgeCheckPointLocation(totalNumLevels, dealsToBadgeStatus);
    // Levels count from 1 and nodes from 0. A player past the end stays at the last node: level 31
    // of 30 gives min(31, 30) - 1 = 29.
    _scroller->SetScrollerAtNodeIndex(std::min(currentLevel, totalNumLevels) - 1);
    // The map above is looked up only when the caller asks for new positions. While its unlock
    // transition runs, the strip is still placed but the elements are not updated.
    if (updateElementPositions && !VYKISagaMap::Above(object()).isUnlockNextLevelTransitionInProgress())
        _scroller->UpdateElementPositions(0, sagaMapShown);
}

void VYKSagaMapWorldSpaceScrollView::AttemptToScrollSagaMapToLevel(int level, ScrollCallback onCompleted)
{
    // Null when the level isn't on the strip now; such a level is scrolled to like an ordinary
    // one.
    const VYKSagaMapLevelNode* node = GetNodeForLevel(level);
    if (!node || !node->button() || node->button()->type() != VYKSagaMapLevelNodeButton::NodeType::Decoration)
        return _scroller->SetUpAutoScrollToNodeIndex(level, std::move(onCompleted));
    // A decoration is reached at once, so the callback runs before this method returns, while a
    // scroll hands it on to the scroller.
    _scroller->SetScrollerAtNodeIndex(level - 1);
    if (onCompleted)
        onCompleted(/*isCancelled*/ false);
}

Subscription VYKSagaMapWorldSpaceScrollView::AddScrollListener(std::function<void(float)> listener)
{
    return _scroller->onScrolling.Subscribe(std::move(listener));
}

Subscription VYKSagaMapWorldSpaceScrollView::AddOnScrollerCurrentIndexUpdatedListener(
    std::function<void(VYKVerticalScrollerElement*, bool)> listener)
{
    return _scroller->OnCurrentIndexUpdatedEvt.Subscribe(std::move(listener));
}

VYKSagaMapPathSegment* VYKSagaMapWorldSpaceScrollView::GetPathSegmentStartingAtLevel(int level) const
{
    const VYKSagaMapScrollerElement* element = GetScrollerElementForLevel(level);
    // The element wants the node's index, so level 5 asks for the segment of node 4.
    return element ? element->GetPathSegment(level - 1) : nullptr;
}

void VYKSagaMapWorldSpaceScrollView::ShowLockPathForNode(int level)
{
    // The road to a level starts at the one before: for level 8 it is the segment that starts at
    // level 7. Nothing happens while that piece is off the strip.
    if (VYKSagaMapPathSegment* road = GetPathSegmentStartingAtLevel(level - 1))
        road->SetLockedState(true);
}

void VYKSagaMapWorldSpaceScrollView::ConfigureLevelMarker(int selectedLevel, SpritePtr sprite)
{
    _scroller->ConfigureLevelMarker(selectedLevel, std::move(sprite), *_sagaMapDefinitions->levelMarker);
}

void VYKSagaMapWorldSpaceScrollView::SetLevelMarkerToNode(int level, bool animate, std::function<void()> onComplete)
{
    _scroller->SetLevelMarkerAtNode(level, animate, std::move(onComplete));
}

void VYKSagaMapWorldSpaceScrollView::MoveLevelMarkerToNode(
    int level, float duration, TweenEasing easing, float delay, std::function<void()> onComplete)
{
    _scroller->MoveLevelMarkerToNode(level, duration, easing, delay, std::move(onComplete));
}

void VYKSagaMapWorldSpaceScrollView::RemoveLevelMarker(bool animate, std::function<void()> onComplete)
{
    _scroller->RemoveLevelMarker(animate, std::move(onComplete));
}

void VYKSagaMapWorldSpaceScrollView::InitializeLevelBlocker(std::function<void()> onTimeIsUp)
{
    _scroller->InitializeLevelBlocker(*_sagaMapDefinitions->levelBlocker, std::move(onTimeIsUp));
}

bool VYKSagaMapWorldSpaceScrollView::UpdateBlockedLevel(
    int currentLevel, int totalNumLevels, BlockerState state, bool isEnabled)
{
    // Both the caller's switch and the definitions can turn the blocker off. It is then taken away
    // if it stood anywhere, and the answer is false even so.
    if (!isEnabled || !IsBlockerEnabled())
    {
        if (GetBlockerLevel() >= 0)
            _scroller->SetBlockedLevel(-1);
        return false;
    }
    // A running blocker stands on the current level. In the other two states the definitions work
    // out the target from that level.
    int target = state == BlockerState::InProgress ? currentLevel : GetBlockerTargetLevel(currentLevel);
    if (target > totalNumLevels)
        target = -1;
    // An unchanged target leaves the scroller alone, so repeated calls with the same values do
    // nothing.
    if (target == GetBlockerLevel())
        return false;
    _scroller->SetBlockedLevel(target);
    return true;
}
