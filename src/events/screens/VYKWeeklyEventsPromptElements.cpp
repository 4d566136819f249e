/*
 * Passes a prompt's content on to the widgets of one layout. Pictures and event badges share the
 * same badge widget, so whichever is set last is the one it was told to show. Buttons appear or
 * vanish with their text.
 */
#include "events/screens/VYKWeeklyEventsPromptElements.h"

#include <filesystem>

#include "content/loading/KVNResourcesAssetLoader.h"

REGISTER_COMPONENT(VYKWeeklyEventsPromptElements);

void VYKWeeklyEventsPromptElements::DeclareFields(FieldList& fields)
{
    using Self = VYKWeeklyEventsPromptElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("badge", &Self::badge);
    fields.Need("titleText", &Self::titleText);
    fields.Need("textCountdownTimer", &Self::textCountdownTimer);
    fields.Need("mainText", &Self::mainText);
    fields.Need("closeButton", &Self::closeButton);
    fields.Need("playButton", &Self::playButton);
    // Added rather than needed, since a layout may do without it; SetPlayButtonDecorationVisible
    // therefore checks for null.
    fields.Add("playButtonDecoration", &Self::playButtonDecoration);
}

void VYKWeeklyEventsPromptElements::SetImage(const std::string& name)
{
    // "gift" becomes "Resources/Images/gift.png", while "gift.jpg" keeps its ending. A dot inside
    // a name counts as an ending too, so "gift.v2" gets no ".png". If loading fails, the badge
    // keeps what it had.
    const bool hasEnding = std::filesystem::path(name).has_extension();
    const std::string path = "Resources/Images/" + name + (hasEnding ? "" : ".png");
    if (const KVNAssetPtr<Texture> picture = KVNResourcesAssetLoader::LoadAsset<Texture>(path))
        badge->SetImage(picture->asset());
}

void VYKWeeklyEventsPromptElements::SetBadgeEvent(const TexturePtr& texture, const std::string& year)
{
    badge->SetEvent(texture, VYKWeeklyEventBadgeStatus::NONE, year);
}

void VYKWeeklyEventsPromptElements::SetPlayButtonDecorationVisible(bool show)
{
    if (playButtonDecoration)
        playButtonDecoration->object().SetActive(show);
}

void VYKWeeklyEventsPromptElements::SetButtonText(KVNSkribButton& button, const Phrase& text)
{
    button.object().SetActive(!text.empty());
    button.label->SetText(text);
}
