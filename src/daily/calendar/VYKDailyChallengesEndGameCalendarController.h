#pragma once

#include "daily/calendar/VYKDailyChallengesCalendarView.h"
#include "presentation/layouts/KVNMultiLayoutUI.h"

class Label;
class VYKThemedDailyChallengeUI;
class VYKTrophyMeterView;

/// The calendar on which a won crown lands, in one layout. It is only looked at.
class VYKDailyChallengesEndGameCalendarElements : public VYKDailyChallengesCalendarView, public KVNIMultiLayoutElement
{
public:
    static void DeclareFields(FieldList& fields);

    const KVNLayout& layoutType() const override { return _layoutType; }
    Ref<KVNPresentationParams> presentationParams;
    Ref<SceneObject> presentationTarget;

    void SelectDay(KVNDateTime date) override;
    /// Throws when the month on show has no such day.
    VYKDailyChallengeDayIcon& GetDayIconForDate(KVNDateTime date) const;
    VYKTrophyMeterView& trophyMeter() const;
    void UnloadResources();

private:
    KVNLayout _layoutType;
    Ref<Label> headerLabel;
    Ref<VYKTrophyMeterView> _trophyMeter;
    /// May be missing.
    Ref<VYKThemedDailyChallengeUI> themedElements;
};

/// Lies inside the banner for a daily win and never goes on the stack of views: the crown's step brings it in and out.
class VYKDailyChallengesEndGameCalendarController : public KVNMultiLayoutUI<VYKDailyChallengesEndGameCalendarElements>,
                                                    public KVNIPresentableUIView
{
public:
    void ViewWillBeShown() override {}
    void ViewWasShown() override {}
    void ViewWillBeDismissed() override {}
    void ViewWasDismissed() override { ForEachLayout(&VYKDailyChallengesEndGameCalendarElements::UnloadResources); }
    bool HandleBackButtonPressed() override { return true; }
    const KVNPresentationParams* GetPresentationParams() override
    {
        return currentlyDisplayedElement()->presentationParams.get();
    }
    SceneObject* GetPresentationTarget() override { return currentlyDisplayedElement()->presentationTarget.get(); }
};
