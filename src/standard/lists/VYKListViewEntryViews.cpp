/*
 * Fills list rows from their entries and hands presses back to them. The setting base sets name,
 * description and button, and the derived rows run its Refresh before they add an icon, a
 * statistic, a check box or a group of toggles. Toggle and group rows read the current value
 * through the entry's getter and write it through the setter, so the entry stays the owner of the
 * value.
 */
#include "standard/lists/VYKListViewEntryViews.h"

#include "content/audio/Sounds.h"
#include "content/texts/KVNLocalization.h"
#include "core/flow/KVNLogger.h"
#include "presentation/controls/KVNLongPressButton.h"
#include "presentation/controls/KVNToggleGroup.h"
#include "presentation/widgets/KVNBadge.h"
#include "presentation/widgets/KVNHotSwapImage.h"

REGISTER_COMPONENT(VYKListViewEntryViewSpacer);
REGISTER_COMPONENT(VYKListViewEntryViewLink);
REGISTER_COMPONENT(VYKListViewEntryViewStat);
REGISTER_COMPONENT(VYKListViewEntryViewToggle);
REGISTER_COMPONENT(VYKListViewEntryViewToggleGroup);

void VYKListViewEntryViewSettingBase::DeclareFields(FieldList& fields)
{
    fields.Need("nameLabel", &VYKListViewEntryViewSettingBase::nameLabel);
    fields.Add("descriptionLabel", &VYKListViewEntryViewSettingBase::descriptionLabel);
    fields.Need("button", &VYKListViewEntryViewSettingBase::button);
}

void VYKListViewEntryViewSettingBase::DoCreate()
{
    // ListEntryPressed is virtual, so this one subscription also reaches the override of the
    // toggle row.
    button->onClick.Subscribe(this, &VYKListViewEntryViewSettingBase::ListEntryPressed);
    button->onLongPress.Subscribe(this, &VYKListViewEntryViewSettingBase::ListEntryLongPressed);
}

void VYKListViewEntryViewSettingBase::Refresh()
{
    const auto& entry = EntryAs<VYKListViewEntryModelSettingBase>();
    nameLabel->SetText(entry.name);
    ShowDescription(entry.description);
    button->SetInteractable(entry.interactable());
    button->waitsForLongPress = entry.onLongPressed != nullptr;
}

void VYKListViewEntryViewSettingBase::ShowDescription(const Phrase& description)
{
    // A missing label matters only when there is text for it: an empty description passes
    // silently, any other is logged.
    if (descriptionLabel)
    {
        descriptionLabel->SetText(description);
        descriptionLabel->object().SetActive(!description.empty());
    }
    else if (!description.empty())
        KVNLogger::LogErrorFormat("The row {0} has no description label", object().name);
}

void VYKListViewEntryViewSettingBase::AddBadgeToButton(const Template& badgeTemplate, int count)
{
    if (const Ref<KVNBadge> badge = KVNBadge::Attach(badgeTemplate, button->object()))
        badge->SetContent(std::to_string(count));
}

void VYKListViewEntryViewSettingBase::RemoveBadgeFromButton()
{
    KVNBadge::Remove(button->object());
}

void VYKListViewEntryViewSettingBase::ListEntryPressed()
{
    // The action is copied before the call, so it stays alive even if it replaces or destroys the
    // entry that holds it.
    if (const auto action = EntryAs<VYKListViewEntryModelSettingBase>().onSelected)
        action();
}

void VYKListViewEntryViewSettingBase::ListEntryLongPressed()
{
    if (const auto action = EntryAs<VYKListViewEntryModelSettingBase>().onLongPressed)
        action();
}

void VYKListViewEntryViewLink::DeclareFields(FieldList& fields)
{
    VYKListViewEntryViewSettingBase::DeclareFields(fields);
    fields.Add("icon", &VYKListViewEntryViewLink::icon);
}

void VYKListViewEntryViewLink::Refresh()
{
    VYKListViewEntryViewSettingBase::Refresh();
    if (!icon)
        return;
    const auto& entry = EntryAs<VYKListViewEntryModelLink>();
    // An entry without a bank leaves the icon with the one it already has.
    if (entry.iconImageBank)
        icon->SetBank(entry.iconImageBank);
    // A negative index means no icon: the object is switched off and SwapTo is not called.
    icon->object().SetActive(entry.iconImageIndex >= 0);
    if (entry.iconImageIndex >= 0)
        icon->SwapTo(entry.iconImageIndex);
}

void VYKListViewEntryViewStat::DeclareFields(FieldList& fields)
{
    VYKListViewEntryViewSettingBase::DeclareFields(fields);
    fields.Need("statLabel", &VYKListViewEntryViewStat::statLabel);
}

void VYKListViewEntryViewStat::Refresh()
{
    VYKListViewEntryViewSettingBase::Refresh();
    // The function is copied into the lambda, which therefore needs neither the row nor the entry
    // later. The culture is looked up when the Phrase is evaluated, not here.
    const auto stat = EntryAs<VYKListViewEntryModelStat>().stat;
    statLabel->SetText(Phrase([stat] { return stat(KVNLocalization::currentCulture()); }));
}

void VYKListViewEntryViewToggle::DeclareFields(FieldList& fields)
{
    VYKListViewEntryViewSettingBase::DeclareFields(fields);
    fields.Need("checkBox", &VYKListViewEntryViewToggle::checkBox);
    fields.Need("radioCheckBox", &VYKListViewEntryViewToggle::radioCheckBox);
}

void VYKListViewEntryViewToggle::Refresh()
{
    VYKListViewEntryViewSettingBase::Refresh();
    const auto& entry = EntryAs<VYKListViewEntryModelToggle>();
    // One of the two boxes is shown, and only that one receives the value.
    checkBox->object().SetActive(!entry.displayAsRadioButton);
    radioCheckBox->object().SetActive(entry.displayAsRadioButton);
    (entry.displayAsRadioButton ? radioCheckBox : checkBox)->SetIsOn(entry.getCheckBoxValue());
}

void VYKListViewEntryViewToggle::ListEntryPressed()
{
    const auto& entry = EntryAs<VYKListViewEntryModelToggle>();
    const bool isOn = entry.getCheckBoxValue();
    // A radio button that is on can't be pressed off; a check box that is on goes on and stores
    // false.
    if (isOn && entry.displayAsRadioButton)
        return;
    entry.setCheckBoxValue(!isOn);
    PlaySound("defaultSettingChangedSound");
    // Reads the value back through the getter, so the box shows what the entry holds after the
    // setter ran.
    Refresh();
}

void VYKListViewEntryViewToggleGroup::DeclareFields(FieldList& fields)
{
    VYKListViewEntryViewSettingBase::DeclareFields(fields);
    fields.Need("toggleGroup", &VYKListViewEntryViewToggleGroup::toggleGroup);
    fields.Add("minWidthInToggles", &VYKListViewEntryViewToggleGroup::minWidthInToggles);
}

void VYKListViewEntryViewToggleGroup::Refresh()
{
    VYKListViewEntryViewSettingBase::Refresh();
    const auto& entry = EntryAs<VYKListViewEntryModelToggleGroup>();
    // Once the group is initialized a refresh only moves the selection; running on would subscribe
    // the handler again.
    if (toggleGroup->IsInitialized())
        return toggleGroup->SetToggleActive(entry.getSelection());
    toggleGroup->Populate(entry.multiSelectionOptions, entry.getSelection(), minWidthInToggles);
    toggleGroup->onSelectionChanged.Subscribe(this, &VYKListViewEntryViewToggleGroup::OnMultiSelectionValueChanged);
}

void VYKListViewEntryViewToggleGroup::OnMultiSelectionValueChanged(int index)
{
    const auto& entry = EntryAs<VYKListViewEntryModelToggleGroup>();
    // With 2 stored, a report of 2 ends here without setter or sound, while a report of 0 is
    // stored and heard.
    if (index == entry.getSelection())
        return;
    entry.setSelection(index);
    PlaySound("defaultSettingChangedSound");
}
