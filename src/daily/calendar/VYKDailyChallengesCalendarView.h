#pragma once

#include <functional>
#include <vector>

#include "core/collections/KVNPool.h"
#include "core/time/KVNDateTime.h"
#include "engine/data/Template.h"
#include "engine/scene/Component.h"

class KVNITimeProvider;
class ToggleGroup;
class VYKDailyChallengeArchives;
class VYKDailyChallengeDayIcon;

/// The month of the selected day as a grid of days, whose weeks begin on Sunday. Days up to today can be tapped.
class VYKDailyChallengesCalendarView : public Component
{
public:
    static constexpr int MAX_DAYS_PER_MONTH = 31;

    static void DeclareFields(FieldList& fields);
    VYKDailyChallengesCalendarView();

    /// Both must outlive the view; either may be missing. It can be called again.
    void Init(const KVNITimeProvider* clock, const VYKDailyChallengeArchives* archives);

    /// No date until one was selected.
    KVNDateTime selectedDay() const { return _selectedDay; }
    virtual void SelectDay(KVNDateTime date);
    /// Hears that the player has tapped another day, and answers with `SelectDay`.
    void SetDaySelectedCallback(std::function<void(KVNDateTime)> callback)
    {
        newDaySelectedCallback = std::move(callback);
    }

    void Populate();
    void Clear();
    /// Only crowns and numbers. Which day is today changes with `Populate`.
    void Refresh();

    void DoEnable() override;

protected:
    /// Null when the month on show has no such day.
    VYKDailyChallengeDayIcon* FindDayIcon(int dayOfMonth) const;

private:
    Ref<VYKDailyChallengeDayIcon> CreateDayIcon();
    Ref<SceneObject> CreateSpacer();
    void AddDay(KVNDateTime date, KVNDateTime now);
    void ShowStatus(VYKDailyChallengeDayIcon& icon, KVNDateTime date) const;
    void SwitchOnSelectedDay();
    void OnDayButtonToggledOn(KVNDateTime date);

    /// Beside a `GridLayoutGroup` of seven columns.
    Ref<ToggleGroup> calendarGrid;
    TemplatePtr dayIconTemplate;

    KVNDateTime _selectedDay;
    KVNPool<Ref<VYKDailyChallengeDayIcon>> calendarDayPool;
    KVNPool<Ref<SceneObject>> spacerPool;
    /// From the first of the month on.
    std::vector<Ref<VYKDailyChallengeDayIcon>> activeCalendarDays;
    std::vector<Ref<SceneObject>> activeSpacers;

    const KVNITimeProvider* timeProvider = nullptr;
    const VYKDailyChallengeArchives* dailyChallengeArchives = nullptr;
    std::function<void(KVNDateTime)> newDaySelectedCallback;
};
