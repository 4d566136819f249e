/*
 * Runs the avatar popup over its layout variants. The avatars, the texts and the Done and edit
 * callbacks go to every layout, so whichever is displayed has the same content. Avatars and
 * starting index have to be in place before ViewWillBeShown, which starts the carousels and turns
 * them to that index. From then on a new middle avatar in one layout is passed on to the others.
 */
#include "progression/avatars/VYKAvatarSelectorController.h"

#include "core/app/KVNAppManager.h"
#include "core/flow/KVNLogger.h"

REGISTER_COMPONENT(VYKAvatarSelectorController);

// Each layout keeps its own copy. The carousels are not reloaded here, so the list has to arrive
// before ViewWillBeShown, whose Init reads it.
void VYKAvatarSelectorController::LoadWithAvatarDefinitions(const std::vector<VYKAvatarDefinition>& avatars)
{
    ForEachLayout([&](VYKAvatarSelectorElements& elements) { elements.SetAvatars(avatars); });
}

void VYKAvatarSelectorController::SetData(int startingIndex)
{
    startingDataIndex = startingIndex;
    hasDataBeenSet = true;
}

void VYKAvatarSelectorController::SetTitleText(const Phrase& text)
{
    ForEachLayout([&](VYKAvatarSelectorElements& elements) { elements.SetTitleText(text); });
}

void VYKAvatarSelectorController::SetHeaderText(const Phrase& text)
{
    ForEachLayout([&](VYKAvatarSelectorElements& elements) { elements.SetHeaderText(text); });
}

void VYKAvatarSelectorController::SetEditNameText(const std::string& playerName)
{
    ForEachLayout([&](VYKAvatarSelectorElements& elements) { elements.SetEditNameText(playerName); });
}

void VYKAvatarSelectorController::SetEditNameVisible(bool visible)
{
    ForEachLayout([&](VYKAvatarSelectorElements& elements) { elements.SetEditNameVisible(visible); });
}

void VYKAvatarSelectorController::DisablePlayerNameEditBox()
{
    ForEachLayout(&VYKAvatarSelectorElements::DisablePlayerNameEditBox);
}

void VYKAvatarSelectorController::SetOnDoneButtonPressed(const std::function<void(int avatarId)>& callback)
{
    ForEachLayout([&](VYKAvatarSelectorElements& elements) { elements.onDoneButtonPressed = callback; });
}

void VYKAvatarSelectorController::SetOnEditNameButtonPressed(const std::function<void()>& callback)
{
    ForEachLayout([&](VYKAvatarSelectorElements& elements) { elements.onEditNameButtonPressed = callback; });
}

// Close() and a Done without an avatar end here too. The popup doesn't dismiss itself: that is
// left to the callback.
void VYKAvatarSelectorController::OnBackButtonPressed()
{
    if (onBackButtonPressed)
        onBackButtonPressed();
}

void VYKAvatarSelectorController::ViewWillBeShown()
{
    if (!hasDataBeenSet)
        KVNLogger::LogError("Avatar Selector Controller (v2) was shown before SetData() was called");
    // All layouts get their callbacks before the first jump, because a jump in one already reports
    // its index to the others.
    ForEachLayout(
        [this](VYKAvatarSelectorElements& elements)
        {
            elements.onNothingChosen = [this] { OnBackButtonPressed(); };
            elements.Init([this](int index) { OnLastKnownDataIndexChanged(index); });
        });
    ForEachLayout([this](VYKAvatarSelectorElements& elements)
        { elements.JumpToDataIndex(startingDataIndex, 0, TweenEasing::Linear, /*playUpdateSound*/ false); });
}

// The reporting layout gets its own index back as well. SetLastKnownDataIndex returns on an
// unchanged value, and that ends the echo.
void VYKAvatarSelectorController::OnLastKnownDataIndexChanged(int index)
{
    ForEachLayout([index](VYKAvatarSelectorElements& elements)
        { elements.SetLastKnownDataIndex(index, /*playUpdateSound*/ false); });
}

void VYKAvatarSelectorController::ViewWasShown()
{
    frameRateBlocker = KVNAppManager::instance()->frameRateLimiter().AddFrameRateLimiterBlocker(
        [this] { return currentlyDisplayedElement()->IsCarouselMoving(); });
}

void VYKAvatarSelectorController::ViewWasDismissed()
{
    // The blocker's function captures this and asks the displayed layout, so it goes before the
    // object does.
    frameRateBlocker = {};
    object().Destroy();
}

void VYKAvatarSelectorController::DoUpdate(KVNTimeVals timeVals)
{
    KVNMultiLayoutPopup::DoUpdate(timeVals);
    ForEachLayout(&VYKAvatarSelectorElements::DoUpdate);
}
