/*
 * Plays the victory of a daily challenge as a chain of stages, each started when the one before
 * has ended. The banner shows the crown, the calendars come in, the crown flies to its day and on
 * to the trophy meter, a ghost of it runs along the meter, the meter fills, and everything leaves.
 * The archives count the new crown from the start, so the calendar and the meter are held back
 * until the crown arrives. Positions are computed from the calendar now displayed, and the
 * progress of each movement is stored so that a layout change can place things again.
 */
#include "daily/victory/VYKCrownVictoryAnimationSequence.h"

#include "daily/calendar/VYKDailyChallengeDayIcon.h"
#include "daily/calendar/VYKDailyChallengesEndGameCalendarController.h"
#include "daily/calendar/VYKTrophyMeterView.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "daily/victory/VYKDailyChallengeVictoryAnimation.h"
#include "network/KVNServerTimeManager.h"
#include "presentation/timers/KVNTimerManager.h"
#include "presentation/tweens/KVNColorTweeners.h"
#include "presentation/tweens/KVNValueTweeners.h"
#include "presentation/widgets/KVNHotSwapImage.h"
#include "presentation/widgets/SparkleTrail.h"
#include "standard/victory/VYKVictoryAnimationSequence.h"

namespace
{
constexpr float CROWN_TO_CALENDAR_ANIMATION_DURATION = 0.5f;
constexpr float CROWN_TO_TROPHY_METER_ANIMATION_DURATION = 0.5f, CROWN_TO_TROPHY_METER_ANIMATION_DELAY = 0.6f;
constexpr float CROWN_FADE_OUT_ANIMATION_DURATION = 0.2f;
// The ghost's run ends 0.6 + 0.7 = 1.3 seconds after the crown reaches the meter.
constexpr float GHOST_CROWN_POSITION_ANIMATION_DURATION = 0.7f, GHOST_CROWN_POSITION_ANIMATION_DELAY = 0.6f;
constexpr float GHOST_CROWN_FADE_OUT_ANIMATION_DURATION = 0.2f;
constexpr float SPARKLE_END_DELAY = 0.3f;
constexpr float DISMISS_PAUSE_DURATION = 1.5f;

/// How much larger than in its own units the object is in the world. The calendar is scaled to fit the screen.
float WorldScaleOf(const SceneObject& object)
{
    // Column 1 of the matrix is the object's Y axis in the world, and its length is the vertical
    // scale. An object at half size yields 0.5.
    return glm::length(Vector3(object.localToWorld()[1]));
}

/// 1 where there is nothing to divide by.
float Ratio(float size, float otherSize)
{
    return otherSize > 0 ? size / otherSize : 1;
}

/// The size of a picture in the units of another object.
Vector2 SizeIn(const SceneObject& space, Vector2 size, const SceneObject& picture)
{
    // Goes through world size: a picture 100 wide with a world scale of 0.5 covers 50 in the
    // world, which is 25 units in a space whose scale is 2.
    return size * Ratio(WorldScaleOf(picture), WorldScaleOf(space));
}
}  // namespace

void VYKCrownVictoryAnimationSequence::StartSequence(std::function<void()> onComplete)
{
    Begin(std::move(onComplete), [this] { ShowCrown(); });
}

void VYKCrownVictoryAnimationSequence::ShowCrown()
{
    DailyChallenges().audioHooks.crownAppear.Play();
    PrepareCalendar();
    // The subscription lasts until CancelSequence ends it.
    layoutChanges = KVNUIManager::instance()->onLayoutChanged.Subscribe(
        [onChanged = Later([this] { OnLayoutChanged(); })](const KVNLayout&) { onChanged(); });

    const auto [largest, smallest] = VYKVictoryAnimationSequence::Banner().standardFontSize;
    victoryUI->SetHeaderText({}, VYKVictoryAnimation::VictoryColor::Golden, largest, smallest);
    victoryUI->SetSubheaderText({}, VYKVictoryAnimation::VictoryColor::Golden, largest, smallest);
    SetVictoryCrownIcon(DailyChallenges().archives().GetRecordForDay(completedDate));
    // The last stage fades this image to transparent, so a further run has to start from full
    // white.
    victoryUI->iconView->Need<Image>().SetColor(Color::white);
    victoryUI->ghostCrownCanvasGroup->object().SetActive(false);
    ShowBanner(CLIP_HALF_A_ANIM);
}

void VYKCrownVictoryAnimationSequence::PrepareCalendar()
{
    victoryUI->calendarController->object().SetActive(false);
    // Every layout is prepared, not just the visible one, so that a change of layout midway finds
    // the same day and the same meter.
    for (const auto& calendar : victoryUI->calendarController->GetInstancedLayouts())
    {
        calendar->Init(KVNServerTimeManager::instance().get(), &DailyChallenges().archives());
        calendar->SelectDay(completedDate);
        calendar->trophyMeter().Init(&DailyChallenges().archives());
        // The modifier of -1 takes the new crown off again: with 10 in the archives the meter
        // starts at 9. Later stages pass 0.
        calendar->trophyMeter().SetStateImmediate(completedDate, /*progressModifier*/ -1);
    }
}

void VYKCrownVictoryAnimationSequence::SetVictoryCrownIcon(const VYKDailyChallengeDayRecord& record)
{
    const bool isOnTime = record.status == VYKDailyChallengeDayStatus::CompletedOnTime;
    victoryUI->SetCrownView(isOnTime ? CrownImages::JeweledCrown : CrownImages::Crown);
}

void VYKCrownVictoryAnimationSequence::OnAnimationComplete()
{
    Play(CreateCalendarTweeners(&KVNPresentationParams::presentParameters, /*delay*/ 0),
        [this] { OnCalendarViewDisplayed(); });
    victoryUI->calendarController->object().SetActive(true);
    // The day would show its crown before the flying one has arrived.
    HideCrownOfDay();
}

void VYKCrownVictoryAnimationSequence::OnCalendarViewDisplayed()
{
    DailyChallenges().audioHooks.crownDrop.Play();
    Play({CreateIconTweener(CROWN_FLIGHT_ANIM)});
    // The clip and the flight run side by side, but only the end of the flight leads on.
    Play({CreateFlight(Stop::Day, {.duration = CROWN_TO_CALENDAR_ANIMATION_DURATION})},
        [this] { OnCrownMovedToCalendar(); });
}

void VYKCrownVictoryAnimationSequence::OnCrownMovedToCalendar()
{
    // From here on a layout change no longer hides the crown of the day, and the refresh brings it
    // back in every layout.
    hasLandedOnDay = true;
    victoryUI->calendarController->ForEachLayout(&Calendar::Refresh);
    Play({CreateIconTweener(CROWN_PULSE_ANIM)}, [this] { OnCrownPulseAnimationComplete(); });
    victoryUI->iconParticles->Play();
}

void VYKCrownVictoryAnimationSequence::OnCrownPulseAnimationComplete()
{
    // With the delay the crown rests on its day for 0.6 seconds and reaches the meter after 1.1.
    Play({CreateFlight(Stop::Meter, {.duration = CROWN_TO_TROPHY_METER_ANIMATION_DURATION,
                                        .delay = CROWN_TO_TROPHY_METER_ANIMATION_DELAY,
                                        .easing = TweenEasing::SineIn})},
        [this] { OnCrownMovedToTrophyMeter(); });
}

void VYKCrownVictoryAnimationSequence::OnCrownMovedToTrophyMeter()
{
    // Only the number changes now; the bar waits for the ghost to finish its run.
    for (const auto& calendar : victoryUI->calendarController->GetInstancedLayouts())
        calendar->trophyMeter().UpdateCounterLabel(completedDate, /*progressModifier*/ 0);
    DailyChallenges().audioHooks.dcNumberIncrease.Play();

    const TweenerPtr fade = KVNUIGraphicColorTweener::GetPooledTween(Color::white, Color::white.WithAlpha(0),
        victoryUI->iconView->Need<Image>(), {.duration = CROWN_FADE_OUT_ANIMATION_DURATION});
    Play({CreateIconTweener(CROWN_TROPHY_BAR_ANIM), fade, CreateGhostRun()}, [this] { OnCrownAnimationComplete(); });
    // The ghost's fade has its own timer, started together with the run: 0.6 + 0.7 + 0.3 = 1.6
    // seconds, so the sparkles linger a little at the end. It does not hold up the filling of the
    // meter.
    KVNTimerManager::instance()->StartCountdownTimer(
        GHOST_CROWN_POSITION_ANIMATION_DELAY + GHOST_CROWN_POSITION_ANIMATION_DURATION + SPARKLE_END_DELAY,
        Later([this] { FadeGhost(); }));
}

void VYKCrownVictoryAnimationSequence::OnCrownAnimationComplete()
{
    // Hidden layouts jump to the final state. Only the shown one is animated, so the next stage is
    // started once and not once for each layout.
    for (const auto& calendar : victoryUI->calendarController->GetInstancedLayouts())
        if (calendar != &ShownCalendar())
            calendar->trophyMeter().SetStateImmediate(completedDate, /*progressModifier*/ 0);
    // This tweener does not come from Play, so it is added to the sequence's list by hand.
    sequenceTweeners.push_back(ShownCalendar().trophyMeter().AnimateState(
        completedDate, /*progressModifier*/ 0, Later([this] { OnProgressBarAnimationComplete(); })));
}

void VYKCrownVictoryAnimationSequence::OnProgressBarAnimationComplete()
{
    auto wayOut = CreateCalendarTweeners(&KVNPresentationParams::dismissParameters, DISMISS_PAUSE_DURATION);
    // The crown stays visible through the pause and goes when the first calendar starts to leave.
    // This needs at least one calendar layout.
    wayOut.front()->onTweenBegan.AddListener(Later([this] { victoryUI->iconRoot->SetActive(false); }));
    wayOut.push_back(CreateBannerTweener(CLIP_HALF_B_ANIM, DISMISS_PAUSE_DURATION));
    Play(wayOut, [this] { Finish(); });
}

void VYKCrownVictoryAnimationSequence::CancelSequence(bool performCallback, bool immediate)
{
    // Ended first, so that no layout change tries to place the crown while the views are being put
    // away.
    layoutChanges.End();
    VYKDailyChallengeVictoryAnimationSequence::CancelSequence(performCallback, immediate);
    if (!victoryUI)
        return;
    // A cancel can come in the middle of the ghost's run, so it is hidden here whatever stage was
    // reached.
    victoryUI->ghostCrownCanvasGroup->object().SetActive(false);
    victoryUI->calendarController->object().SetActive(false);
    victoryUI->calendarController->ViewWasDismissed();
}

float VYKCrownVictoryAnimationSequence::GetDuration() const
{
    // The calendars and the banner's second clip leave together, so only the longer counts: 0.4
    // seconds against 1 adds 1.
    const float wayOut = victoryUI->calendarController->GetPresentationParams()->dismissParameters.GetDuration();
    return victoryUI->GetClip(CLIP_HALF_A_ANIM)->length + CROWN_TO_CALENDAR_ANIMATION_DURATION +
           DISMISS_PAUSE_DURATION + std::max(wayOut, victoryUI->GetClip(CLIP_HALF_B_ANIM)->length);
}

void VYKCrownVictoryAnimationSequence::HideCrownOfDay()
{
    // Only the icon receives this substitute record, and only in the layout on display, which is
    // why a layout change before the landing has to repeat it.
    ShownCalendar().GetDayIconForDate(completedDate).SetData({completedDate, VYKDailyChallengeDayStatus::Viewed});
}

void VYKCrownVictoryAnimationSequence::OnLayoutChanged()
{
    // A layout that comes into view shows what the archives say, and they know of the crown already.
    if (!hasLandedOnDay)
        HideCrownOfDay();
    // The crown goes before the ghost because both move the sparkle emitter: while the ghost is
    // visible, the emitter has to end up with it.
    PlaceCrown(flightProgress);
    if (victoryUI->ghostCrownCanvasGroup->object().isActiveSelf())
        PlaceGhost(ghostProgress);
}

auto VYKCrownVictoryAnimationSequence::ShownCalendar() const -> Calendar&
{
    return *victoryUI->calendarController->currentlyDisplayedElement();
}

auto VYKCrownVictoryAnimationSequence::CreateCalendarTweeners(
    KVNPresentationParameter KVNPresentationParams::*way, float delay) -> std::vector<TweenerPtr>
{
    std::vector<TweenerPtr> tweeners;
    for (const auto& calendar : victoryUI->calendarController->GetInstancedLayouts())
    {
        // The member pointer picks the way in or the way out from each layout's own parameters, so
        // layouts may move differently.
        tweeners.push_back(
            KVNUIManager::instance()->CreateTweener(*calendar->presentationTarget, *calendar->presentationParams.*way));
        tweeners.back()->delay = delay;
    }
    return tweeners;
}

auto VYKCrownVictoryAnimationSequence::CreateIconTweener(std::string_view clipName) const -> TweenerPtr
{
    return KVNVessaAnimationTweener::GetPooledTween(victoryUI->iconAnimation(), victoryUI->GetClip(clipName));
}

auto VYKCrownVictoryAnimationSequence::CreateFlight(Stop destination, TweenSettings settings) -> TweenerPtr
{
    // Each flight starts where the last one was bound for: after the one to the day, a flight to
    // the meter sets out from the day.
    flightStart = std::exchange(flightEnd, destination);
    // The last flight left this at 1. A layout change during the delay of the new one would then
    // put the crown at its destination too early.
    flightProgress = 0;
    return CreateProgressTweener(&VYKCrownVictoryAnimationSequence::PlaceCrown, std::move(settings));
}

auto VYKCrownVictoryAnimationSequence::CreateGhostRun() -> TweenerPtr
{
    const TweenerPtr run = CreateProgressTweener(
        &VYKCrownVictoryAnimationSequence::PlaceGhost, {.duration = GHOST_CROWN_POSITION_ANIMATION_DURATION,
                                                           .delay = GHOST_CROWN_POSITION_ANIMATION_DELAY,
                                                           .easing = TweenEasing::QuadIn});
    // The run is delayed, so the ghost appears when it begins and not when it is created.
    run->onTweenBegan.AddListener(Later([this] { ShowGhost(); }));
    return run;
}

/// The tween manager would drop one whose step throws, and the next stage with it.
auto VYKCrownVictoryAnimationSequence::CreateProgressTweener(
    void (VYKCrownVictoryAnimationSequence::*place)(float), TweenSettings settings) -> TweenerPtr
{
    const auto step = [this, place](float progress) { RunStage([&] { (this->*place)(progress); }); };
    // The value runs from 0 to 1, so the placing methods can use it directly as the share of the
    // way covered.
    return KVNFloatValueTweener::GetPooledTween(0, 1, WhileAlive(this, step), std::move(settings));
}

void VYKCrownVictoryAnimationSequence::PlaceCrown(float progress)
{
    flightProgress = progress;
    // Both ends are read again at every step, so the crown stays on course when the layout changes
    // in mid-flight.
    const Pose from = PoseAt(flightStart), to = PoseAt(flightEnd);
    SceneObject& crown = *victoryUI->iconRoot;
    crown.SetPosition(glm::mix(from.position, to.position, progress));
    // Halfway from scale 1 to 0.4 the crown is at 0.7.
    crown.SetLocalScale(glm::mix(from.scale, to.scale, progress));
    victoryUI->iconParticles->emitter->SetPosition(crown.position());
}

auto VYKCrownVictoryAnimationSequence::PoseAt(Stop stop) const -> Pose
{
    // The crown's parent is its resting place, where its scale is 1. Sizes elsewhere are converted
    // to this parent's units, since the scale set on the crown is local to it.
    const SceneObject& banner = *victoryUI->iconRoot->parent();
    if (stop == Stop::Banner)
        return {banner.position(), Vector3(1)};

    const Vector2 ownSize = victoryUI->iconView->Need<Image>().displayedRect().size();
    if (stop == Stop::Day)
    {
        const VYKDailyChallengeDayIcon& day = ShownCalendar().GetDayIconForDate(completedDate);
        const SceneObject& place = day.crownRect().object();
        // The height alone decides, which keeps the crown's proportions: 50 units on the day
        // against 200 of its own give 0.25.
        const float scale = Ratio(SizeIn(banner, day.GetImageDimensions(), place).y, ownSize.y);
        return {place.position(), {scale, scale, 1}};
    }
    const Image& place = ShownCalendar().trophyMeter().crownIcon();
    const Vector2 size = SizeIn(banner, place.displayedRect().size(), place.object());
    // On the meter width and height are matched separately, so the crown covers the icon there
    // exactly, even if its proportions differ.
    return {place.object().position(), {Ratio(size.x, ownSize.x), Ratio(size.y, ownSize.y), 1}};
}

void VYKCrownVictoryAnimationSequence::ShowGhost()
{
    // An earlier fade may have left the alpha at 0.
    victoryUI->ghostCrownCanvasGroup->SetAlpha(1);
    victoryUI->ghostCrownCanvasGroup->object().SetActive(true);
    DailyChallenges().audioHooks.crownMoveOnMeter.Play();
}

void VYKCrownVictoryAnimationSequence::PlaceGhost(float progress)
{
    ghostProgress = progress;
    const VYKTrophyMeterView& meter = ShownCalendar().trophyMeter();
    const Image& start = meter.crownIcon();
    SceneObject& ghost = victoryUI->ghostCrownCanvasGroup->object();
    // The ghost takes the size of the meter's crown in its own units, worked out at every step
    // because another layout may have another scale.
    victoryUI->ghostCrown->rect().SetSizeDelta(SizeIn(ghost, start.displayedRect().size(), start.object()));
    ghost.SetPosition(glm::mix(start.object().position(), meter.GetParticleEffectTargetPosition(), progress));
    victoryUI->iconParticles->emitter->SetPosition(ghost.position());
}

void VYKCrownVictoryAnimationSequence::FadeGhost()
{
    // The emitter stops along with the fade. The ghost's object stays active though transparent,
    // until the sequence is cancelled or prepared again.
    victoryUI->iconParticles->Stop();
    Play({KVNCanvasGroupAlphaTweener::GetPooledTween(
        1, 0, victoryUI->ghostCrownCanvasGroup, {.duration = GHOST_CROWN_FADE_OUT_ANIMATION_DURATION})});
}
