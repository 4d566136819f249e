/*
 * Shows one calendar day as a toggle, with either its number or a crown. SetData stores the
 * record's date and chooses between the two; when the toggle is switched on, that stored date goes
 * out through onToggledOn. SetData must therefore come before the first selection.
 */
#include "daily/calendar/VYKDailyChallengeDayIcon.h"

#include "daily/archives/VYKDailyChallengeArchives.h"
#include "daily/art/VYKCrownImageBank.h"
#include "engine/interface/UIRect.h"
#include "presentation/widgets/KVNHotSwapImage.h"

REGISTER_COMPONENT(VYKDailyChallengeDayIcon);
REGISTER_COMPONENT(VYKDailyChallengeStdFlagsDayIcon);

void VYKDailyChallengeDayIcon::DeclareFields(FieldList& fields)
{
    KVNToggle::DeclareFields(fields);
    fields.Need("crownImage", &VYKDailyChallengeDayIcon::crownImage);
    fields.Need("currentDayIndicator", &VYKDailyChallengeDayIcon::currentDayIndicator);
}

void VYKDailyChallengeDayIcon::DoCreate()
{
    KVNToggle::DoCreate();
    onValueChanged.Subscribe(this, &VYKDailyChallengeDayIcon::OnSwitched);
}

void VYKDailyChallengeDayIcon::OnSwitched(bool isOn)
{
    // Switching off stays silent, so moving from one day to another reports only the new one.
    if (isOn)
        onToggledOn.Trigger(date);
}

void VYKDailyChallengeDayIcon::SetData(const VYKDailyChallengeDayRecord& record)
{
    date = record.date;
    // Relies on the order of the enum: CompletedLate and whatever follows it count as solved. A
    // new status must be placed with that in mind.
    const bool isCompleted = record.status >= VYKDailyChallengeDayStatus::CompletedLate;
    if (label)
    {
        label->SetText(std::to_string(DayOfMonth()));
        label->object().SetActive(!isCompleted);
    }
    SetCrownIconFromData(isCompleted, record);
    UpdateColorTargets();
}

void VYKDailyChallengeDayIcon::SetCrownIconFromData(bool isCompleted, const VYKDailyChallengeDayRecord& record)
{
    const bool isOnTime = record.status == VYKDailyChallengeDayStatus::CompletedOnTime;
    crownImage->object().SetActive(isCompleted);
    crownImage->SwapTo(isOnTime ? CrownImages::JeweledCrown : CrownImages::Crown);
}

const UIRect& VYKDailyChallengeDayIcon::crownRect() const
{
    return crownImage->rect();
}

Vector2 VYKDailyChallengeDayIcon::GetImageDimensions() const
{
    return crownImage->Need<Image>().displayedRect().size();
}
