#pragma once

#include "daily/victory/VYKDailyChallengeVictoryAnimationSequence.h"
#include "engine/basics/Values.h"
#include "engine/scene/Event.h"
#include "presentation/tweens/KVNTweenerBase.h"

class KVNPresentationParams;
class VYKDailyChallengesEndGameCalendarElements;
struct KVNPresentationParameter;
struct VYKDailyChallengeDayRecord;

/// Shows a new crown and brings in the calendar. The crown drops onto its day, flies on to the trophy meter and fills
/// that a little more; then the calendar leaves.
///
/// The device may be turned at any moment. So every layout of the calendar is told everything, and the crown asks again
/// and again where the ends of its way are.
class VYKCrownVictoryAnimationSequence : public VYKDailyChallengeVictoryAnimationSequence
{
public:
    static constexpr std::string_view CROWN_FLIGHT_ANIM = "anim_calendar_crown_flight",
                                      CROWN_PULSE_ANIM = "anim_calendar_crown_pulse",
                                      CROWN_TROPHY_BAR_ANIM = "anim_calendar_crown_trophy_bar";

    VYKCrownVictoryAnimationSequence(Ref<VYKDailyChallengeVictoryAnimation> victoryUI, KVNDateTime completedDate)
        : VYKDailyChallengeVictoryAnimationSequence(victoryUI, completedDate)
    {
    }

    void StartSequence(std::function<void()> onComplete) override;
    void CancelSequence(bool performCallback, bool immediate) override;
    float GetDuration() const override;

protected:
    void OnAnimationComplete() override;
    virtual void SetVictoryCrownIcon(const VYKDailyChallengeDayRecord& record);

private:
    using Calendar = VYKDailyChallengesEndGameCalendarElements;
    /// Where the crown rests.
    enum class Stop
    {
        Banner,
        Day,
        Meter
    };
    /// A place in the world, and the icon's own scale there.
    struct Pose
    {
        Vector3 position, scale;
    };

    // The stages, in their order; `OnAnimationComplete` is the second.
    void ShowCrown();
    void OnCalendarViewDisplayed();
    void OnCrownMovedToCalendar();
    void OnCrownPulseAnimationComplete();
    void OnCrownMovedToTrophyMeter();
    void OnCrownAnimationComplete();
    void OnProgressBarAnimationComplete();

    void PrepareCalendar();
    void HideCrownOfDay();
    void OnLayoutChanged();
    Calendar& ShownCalendar() const;

    // Tweeners, not started
    std::vector<TweenerPtr> CreateCalendarTweeners(KVNPresentationParameter KVNPresentationParams::*way, float delay);
    TweenerPtr CreateIconTweener(std::string_view clipName) const;
    TweenerPtr CreateFlight(Stop destination, TweenSettings settings);
    TweenerPtr CreateGhostRun();
    TweenerPtr CreateProgressTweener(void (VYKCrownVictoryAnimationSequence::*place)(float), TweenSettings settings);

    void PlaceCrown(float progress);
    Pose PoseAt(Stop stop) const;
    void ShowGhost();
    void PlaceGhost(float progress);
    void FadeGhost();

    Stop flightStart = Stop::Banner, flightEnd = Stop::Banner;
    float flightProgress = 0, ghostProgress = 0;
    bool hasLandedOnDay = false;
    Subscription layoutChanges;
};
