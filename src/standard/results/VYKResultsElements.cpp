/*
 * Fills one variant of the results screen with what the controller hands over. Most widgets are
 * optional, and a missing one is skipped without notice; only the two buttons are required.
 * DoCreate notes where the contents rest before a tray can move them. Init wires the buttons and
 * hides the leaderboard and the lines below the heading, so texts for those lines have to be set
 * after it.
 */
#include "standard/results/VYKResultsElements.h"

#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/widgets/KVNHotSwapImage.h"
#include "presentation/widgets/KVNImageFlasher.h"

REGISTER_COMPONENT(VYKResultsElements);

namespace
{
void SetActive(const Ref<SceneObject>& object, bool active)
{
    if (object)
        object->SetActive(active);
}

void Show(const Ref<Label>& label, const Phrase& text)
{
    if (!label)
        return;
    label->SetText(text);
    // An empty text hides the label's whole object, and a later text brings it back.
    label->object().SetActive(!text.empty());
}
}  // namespace

void VYKResultsElements::DeclareFields(FieldList& fields)
{
    using Self = VYKResultsElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Add("headerLabel", &Self::headerLabel);
    fields.Add("contentsContainer", &Self::contentsContainer);
    fields.Add("leaderboardContainer", &Self::leaderboardContainer);
    fields.Add("leaderboardButton", &Self::leaderboardButton);
    fields.Add("leaderboardButtonView", &Self::leaderboardButtonView);
    fields.Add("leaderboardSubheaderLabel", &Self::leaderboardSubheaderLabel);
    fields.Add("subHeaderLabel", &Self::subHeaderLabel);
    fields.Add("subHeaderParentObject", &Self::subHeaderParentObject);
    fields.Add("subHeaderLabelsBlue", &Self::subHeaderLabelsBlue);
    fields.Add("leftColumnTitle", &Self::leftColumnTitle);
    fields.Add("rightColumnTitle", &Self::rightColumnTitle);
    fields.Add("resultRows", &Self::resultRows);
    // Both are required, because Init and SetButtonTexts use them without a null check.
    fields.Need("buttonOne", &Self::buttonOne);
    fields.Need("buttonTwo", &Self::buttonTwo);
    fields.Add("nextDealFlasher", &Self::nextDealFlasher);
    fields.Add("resultIcons", &Self::resultIcons);
}

void VYKResultsElements::DoCreate()
{
    if (contentsContainer)
        contentsAtRest = contentsContainer->anchoredPosition().y;
}

void VYKResultsElements::Init(std::function<void()> onButtonOne, std::function<void()> onButtonTwo)
{
    // A flasher named in the file wins. The button may have none either, which is why
    // SetNextDealButtonFlashing checks again.
    if (!nextDealFlasher)
        nextDealFlasher = buttonTwo->GetComponent<KVNImageFlasher>();
    buttonOne->SetClickAction(std::move(onButtonOne));
    buttonTwo->SetClickAction(std::move(onButtonTwo));
    SetActive(leaderboardContainer, false);
    SetActive(subHeaderParentObject, false);
    Show(subHeaderLabel, {});
    Show(leaderboardSubheaderLabel, {});
}

void VYKResultsElements::SetHeaderText(const Phrase& text)
{
    Show(headerLabel, text);
}

void VYKResultsElements::SetSubHeaderText(const Phrase& text, bool isNewHighScore)
{
    // The two displays exclude each other. A new high score shows the parent object and writes to
    // the blue labels, while the empty phrase hides the plain label; otherwise the parent is
    // hidden and the plain label gets the text.
    SetActive(subHeaderParentObject, isNewHighScore);
    Show(leaderboardSubheaderLabel, isNewHighScore ? Phrase() : text);
    if (isNewHighScore)
        for (const Ref<Label>& label : subHeaderLabelsBlue)
            label->SetText(text);
}

void VYKResultsElements::SetInfoText(const Phrase& text)
{
    Show(subHeaderLabel, text);
}

// The controller gives the same data to its variants, so sound is limited to the first row of a
// variant that is active itself.
void VYKResultsElements::InsertTableEntries(const VYKResultsData& data)
{
    if (leftColumnTitle)
        leftColumnTitle->SetText(data.leftColumnTitle);
    if (rightColumnTitle)
        rightColumnTitle->SetText(data.rightColumnTitle);
    // The variant's file fixes the number of rows. With 5 rows and 3 entries, rows 0 to 2 are
    // filled and 3 and 4 hidden; with 7 entries the last 2 are not shown.
    for (std::size_t index = 0; index < resultRows.size(); ++index)
    {
        const bool isUsed = index < data.resultRows.size();
        resultRows[index]->SetVisible(isUsed);
        // One voice is enough.
        if (isUsed)
            resultRows[index]->Configure(data.resultRows[index], /*playAudio*/ index == 0 && object().isActiveSelf());
    }
}

void VYKResultsElements::SetButtonTexts(const Phrase& textOne, const Phrase& textTwo)
{
    // An empty text means that the button keeps its label, not that the label is cleared.
    for (const auto& [button, text] : {std::pair(buttonOne, textOne), std::pair(buttonTwo, textTwo)})
        if (button->label && !text.empty())
            button->label->SetText(text);
}

void VYKResultsElements::SetResultIcon(VYKResultIcons icon)
{
    // The enum value serves as index: JeweledCrown is 2, so entry 2 is switched on and the others
    // off. A value beyond the list switches all of them off.
    for (std::size_t index = 0; index < resultIcons.size(); ++index)
        SetActive(resultIcons[index], index == static_cast<std::size_t>(icon));
}

void VYKResultsElements::SetNextDealButtonFlashing(bool isFlashing)
{
    if (nextDealFlasher)
        nextDealFlasher->SetFlashing(isFlashing, /*fullIntensityValue*/ 0.8f, /*cycleLength*/ 1.5f,
            /*fullIntensityTime*/ 0.2f, /*blockFrameRateLimiter*/ true);
}

void VYKResultsElements::PlaceLeaderboard()
{
    if (!leaderboardContainer || !contentsContainer)
        return;
    // As a child of the contents, the leaderboard also moves with them when a tray needs room.
    // Repeating the call gives the same result.
    leaderboardContainer->SetParent(contentsContainer->object(), KeepPlacement::Local);
    leaderboardContainer->SetAsLastSibling();
}

void VYKResultsElements::AdjustResultsScreenPositionForCrossPromoTray(float trayHeight)
{
    // The height is set and not added, so repeated calls don't pile up: with a rest position of
    // 40, a tray of 200 puts the contents at 100, and 0 puts them back at 40.
    if (contentsContainer)
        contentsContainer->SetAnchoredPosition(
            {contentsContainer->anchoredPosition().x, trayHeight > 0 ? trayHeight / 2 : contentsAtRest});
}
