#pragma once

#include <functional>

#include "engine/interface/UIRect.h"
#include "events/map/VYKEventBadgeWidget.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"

/// The parts of a prompt about weekly events, for one way to hold the device.
class VYKWeeklyEventsPromptElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    /// A picture from `Images/`.
    void SetImage(const std::string& name);
    void SetBadgeEvent(const TexturePtr& texture, const std::string& year);
    void SetTitleText(const Phrase& text) { titleText->SetText(text); }
    void SetMainText(const Phrase& text) { mainText->SetText(text); }

    // Without a text the button is not there.
    void SetPlayButtonText(const Phrase& text) { SetButtonText(*playButton, text); }
    void SetCloseButtonText(const Phrase& text) { SetButtonText(*closeButton, text); }
    void SetupPlayButton(std::function<void()> action) { playButton->SetClickAction(std::move(action)); }
    void SetupCloseButton(std::function<void()> action) { closeButton->SetClickAction(std::move(action)); }
    void SetPlayButtonDecorationVisible(bool show);

    void SetTimeLeftString(const Phrase& text) { textCountdownTimer->SetText(text); }
    void DisableTimer() { textCountdownTimer->object().parent()->SetActive(false); }

private:
    static void SetButtonText(KVNSkribButton& button, const Phrase& text);

    Ref<VYKEventBadgeWidget> badge;
    Ref<Label> titleText, textCountdownTimer, mainText;
    Ref<KVNSkribButton> closeButton, playButton;
    /// May be missing.
    Ref<UIRect> playButtonDecoration;
};
