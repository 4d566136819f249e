#pragma once

#include "core/time/KVNDateTime.h"
#include "presentation/controls/KVNToggle.h"

class KVNHotSwapImage;
struct VYKDailyChallengeDayRecord;

/// One day of the calendar: its number, or its crown once it is solved. It is on while the day is selected.
class VYKDailyChallengeDayIcon : public KVNToggle
{
public:
    static void DeclareFields(FieldList& fields);

    Event<KVNDateTime> onToggledOn;

    void SetData(const VYKDailyChallengeDayRecord& record);
    int DayOfMonth() const { return date.day(); }
    bool IsCurrentDay() const { return currentDayIndicator->isEnabled(); }
    void SetIsCurrentDay(bool isCurrentDay) { currentDayIndicator->SetEnabled(isCurrentDay); }

    /// Where the crown lies, also while the day has none.
    const UIRect& crownRect() const;
    Vector2 GetImageDimensions() const;

    void DoCreate() override;

protected:
    virtual void SetCrownIconFromData(bool isCompleted, const VYKDailyChallengeDayRecord& record);

private:
    void OnSwitched(bool isOn);

    Ref<KVNHotSwapImage> crownImage;
    Ref<Image> currentDayIndicator;
    KVNDateTime date;
};

/// A day of the calendar for games whose days carry the standard flags. It looks like any other.
class VYKDailyChallengeStdFlagsDayIcon : public VYKDailyChallengeDayIcon
{
};
