/*
 * Fills and lays out one variant of the map screen and plays the flight of a newly earned badge.
 * Configure() sets texts and colours and records the bare heights of header and footer, on which
 * ApplyInsets() builds each time it fits them to the safe area. The badge animation prepares one
 * reused widget, starts the dimmer behind it, then runs a sequence of fading in, growing, flying
 * to the badge button and fading out. Dimmer and sequence are separate but computed from the same
 * timing values, so both have to change together. The confetti's audio request is kept so that
 * leaving the screen can fade it out.
 */
#include "events/map/VYKSagaMapScreenElements.h"

#include "content/audio/KVNAudioManager.h"
#include "content/audio/Sounds.h"
#include "content/audio/VYKAudioHooks.h"
#include "engine/data/Fields.h"
#include "presentation/tweens/KVNColorTweeners.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_COMPONENT(VYKSagaMapScreenElements);

void VYKSagaMapScreenElements::DeclareFields(FieldList& fields)
{
    using This = VYKSagaMapScreenElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("locationNameText", &This::locationNameText);
    fields.Need("progressionElement", &This::progressionElement);
    fields.Need("textCountdownTimer", &This::textCountdownTimer);
    fields.Need("headerBackgroundRect", &This::headerBackgroundRect);
    fields.Need("headerContentRects", &This::headerContentRects);
    fields.Need("footerBackgroundRect", &This::footerBackgroundRect);
    fields.Need("footerContentRect", &This::footerContentRect);
    fields.Need("scrollArea", &This::scrollArea);
    // The references given to Add() may stay empty: the code using them tests for null first, and
    // badgeScale falls back to its default. Those above are used without a test.
    fields.Add("headerImage", &This::headerImage);
    fields.Add("footerImage", &This::footerImage);
    fields.Add("subheaderImage", &This::subheaderImage);
    fields.Add("homeButtonImage", &This::homeButtonImage);
    fields.Add("progressionBarImage", &This::progressionBarImage);
    fields.Add("dividerImages", &This::dividerImages);
    fields.Add("buttonPlay", &This::buttonPlay);
    fields.Add("buttonPlayAD", &This::buttonPlayAD);
    fields.Add("buttonPlayMaterial", &This::buttonPlayMaterial);
    fields.Add("buttonHome", &This::buttonHome);
    fields.Add("settingsButton", &This::settingsButton);
    fields.Add("goalsButton", &This::goalsButton);
    fields.Need("badgeButton", &This::badgeButton);
    fields.Need("badgeWidgetTemplate", &This::badgeWidgetTemplate);
    fields.Add("badgeScale", &This::badgeScale);
}

void VYKSagaMapScreenElements::Configure(
    const Phrase& locationName, const VYKEventMapTheme& theme, const VYKIProgressionElementsDataSource& progression)
{
    locationNameText->SetText(locationName);
    progressionElement->Init(progression);
    // Recorded only while still 0, because ApplyInsets() later changes the height of the rectangle
    // itself. With a bare height of 200 and an inset of 50 the header becomes 250; recording again
    // would take 250 as bare and grow it to 300.
    if (headerBackgroundHeight == 0)
        headerBackgroundHeight = headerBackgroundRect->size().y;
    if (footerBackgroundHeight == 0)
        footerBackgroundHeight = footerBackgroundRect->size().y;

    const auto tint = [](const Ref<Image>& image, Color color)
    {
        if (image)
            image->SetColor(color);
    };
    tint(headerImage, theme.mapBackgroundColor);
    tint(footerImage, theme.mapBackgroundColor);
    tint(subheaderImage, theme.subheaderColor);
    tint(homeButtonImage, theme.buttonColor);
    tint(progressionBarImage, theme.progressionColor);
    for (const auto& divider : dividerImages)
        tint(divider, theme.dividerColor);
}

void VYKSagaMapScreenElements::ApplyInsets(const Insets& insets)
{
    // Moves the left and right edges only, so the content keeps its height. The right inset is
    // negated because offsetMax runs inwards from the right edge: insets of 40 and 30 give 40 and
    // -30.
    const auto keepClear = [&](UIRect& content) {
        content.SetOffsets({insets.left, content.offsetMin().y}, {-insets.right, content.offsetMax().y});
    };
    if (headerBackgroundHeight > 0)
        headerBackgroundRect->SetHeight(headerBackgroundHeight + insets.top);
    // Adds up what lies above the map: an inset of 50 with contents 120 and 80 high gives 250, and
    // the scroll area begins 250 below the top.
    float top = insets.top;
    for (const auto& content : headerContentRects)
    {
        keepClear(*content);
        top += content->size().y;
    }
    if (footerBackgroundHeight > 0)
        footerBackgroundRect->SetHeight(footerBackgroundHeight + insets.bottom);
    keepClear(*footerContentRect);
    // Reads the footer's height after it has been enlarged, so the bottom inset is already
    // contained in it.
    scrollArea->SetOffsets({insets.left, footerBackgroundRect->size().y}, {-insets.right, -top});
}

void VYKSagaMapScreenElements::SetPlayButtonEnabled(bool isEnabled, bool shouldGleam)
{
    if (!buttonPlay)
        return;
    buttonPlay->SetInteractable(isEnabled);
    auto* image = buttonPlay->GetComponent<Image>();
    // The button has been enabled or disabled by now; a missing image or material only costs the
    // gleam.
    if (!image || !buttonPlayMaterial)
        return;
    constexpr float GLEAM_SPEED = 0.319f;
    // Works on a copy so that the speed changes for this button alone, and buttonPlayMaterial
    // stays as the pattern for the next call.
    const auto material = buttonPlayMaterial->Copy();
    *material->FindNumber("_GleamSpeed") = isEnabled && shouldGleam ? GLEAM_SPEED : 0;
    image->SetMaterial(material);
}

void VYKSagaMapScreenElements::UpdatePlayButtonText(Phrase buttonText, bool isLevelBlocked)
{
    if (buttonPlay && buttonPlay->label)
        buttonPlay->label->SetText(std::move(buttonText));
    if (buttonPlayAD)
        buttonPlayAD->SetActive(isLevelBlocked);
}

void VYKSagaMapScreenElements::PlayWeeklyEventsBadgeEarnedAnimation(const VYKWeeklyEventDefinition& eventDefinition,
    const VYKWeeklyEventsData& eventsData, VYKWeeklyEventBadgeStatus status, bool eventCompleted,
    const std::string& eventStartYear, std::function<void()> onCompleted)
{
    // The widget is reused, so an older sequence still running would pull at the same badge as the
    // new one.
    if (badgeSequence)
        badgeSequence->CancelSequence();
    // Has to run first, as the dimmer and the flight both work on the widget it creates.
    PrepareBadge(eventDefinition, status, eventStartYear);
    StartDimmer(eventsData.GetSagaMapBadgeNodeConfig());
    StartBadgeFlight(eventsData.GetSagaMapBadgeNodeConfig(), eventCompleted, std::move(onCompleted));
}

void VYKSagaMapScreenElements::PrepareBadge(const VYKWeeklyEventDefinition& eventDefinition,
    VYKWeeklyEventBadgeStatus status, const std::string& eventStartYear)
{
    // Created on the first badge and kept. The lines below therefore undo what an earlier flight
    // left behind: the widget inactive, its container small and over at the button.
    if (!earnedBadgeWidget)
        earnedBadgeWidget = badgeWidgetTemplate.Load()->Instantiate(object()).Need<VYKEventBadgeWidget>();
    earnedBadgeWidget->object().SetActive(true);
    earnedBadgeWidget->containerImage->SetLocalPosition(Vector3(0));
    earnedBadgeWidget->containerImage->SetLocalScale({badgeScale, badgeScale, 1});
    earnedBadgeWidget->SetEvent(
        eventDefinition.eventResources ? eventDefinition.eventResources->GetBadgeTextureForStatus(status) : nullptr,
        status, eventStartYear);
    earnedBadgeWidget->DisplayTimerContainer(false);
    earnedBadgeWidget->ToggleGleamEffect(true);
    earnedBadgeWidget->badgeEarnedDimmerImage->object().SetActive(true);
}

void VYKSagaMapScreenElements::StartDimmer(const WeeklyEventsSagaMapBadgeNodeConfig& timing)
{
    // Runs when the dimmer has fully faded in. The audio request is stored for
    // FadeOutConfettiSound().
    const auto celebrate = [this, widget = earnedBadgeWidget]
    {
        if (widget && widget->badgeCompleteConfetti)
            widget->badgeCompleteConfetti->object().SetActive(true);
        if (const KVNAudioHookPtr flutter = VYKAudioHooks::instance().FindHook("weeklyEventFinalConfettiFlutter"))
            confettiFlutterAudioRequest = flutter->Play();
    };
    // Switched off first so that confetti left on by an earlier badge starts anew with celebrate.
    if (earnedBadgeWidget->badgeCompleteConfetti)
        earnedBadgeWidget->badgeCompleteConfetti->object().SetActive(false);
    const Ref<CanvasGroup> dimmer = earnedBadgeWidget->dimmerCanvasGroup;
    KVNCanvasGroupAlphaTweener::GetPooledTween(0, timing.dimmerAlpha, dimmer,
        {.duration = timing.dimmerFadeInDuration,
            .easing = TweenEasing::IOSEaseInOut,
            .onComplete = WhileAlive(this, celebrate)})
        ->Start();
    // Waits until the badge has landed, then fades along with it. Appearing 0.5, holding 1 and
    // moving 0.5 seconds give a delay of 2, the same moment at which the badge's own fade-out
    // starts.
    KVNCanvasGroupAlphaTweener::GetPooledTween(timing.dimmerAlpha, 0, dimmer,
        {.duration = timing.badgeFadeOutDuration,
            .delay = timing.badgeAppearDuration + timing.holdDuration + timing.moveToTabDuration,
            .easing = TweenEasing::IOSEaseInOut})
        ->Start();
}

void VYKSagaMapScreenElements::StartBadgeFlight(
    const WeeklyEventsSagaMapBadgeNodeConfig& timing, bool eventCompleted, std::function<void()> onCompleted)
{
    const Ref<VYKEventBadgeWidget> widget = earnedBadgeWidget;
    SceneObject& container = *widget->containerImage;
    const UIRect& button = badgeButton->rect();
    const Vector3 buttonMiddle = badgeButton->object().TransformPoint(Vector3(button.rect().center(), 0));
    // The container is moved in its parent's space, so the middle of the button goes from the
    // button's space to the world and from there into that one. Depth is dropped to keep the badge
    // in its plane.
    const Vector3 target(Vector2(container.parent()->InverseTransformPoint(buttonMiddle)), 0);
    const auto fading = [&](bool isComing, TweenSettings settings)
    {
        // One function serves both directions: at a factor of 0.25 the coming badge has an alpha
        // of 0.25 and the leaving one 0.75.
        const auto fade = [widget, isComing](float factor, bool) { widget->SetAlpha(isComing ? factor : 1 - factor); };
        return std::make_shared<KVNGenericTweener>(WhileAlive(widget.get(), fade), std::move(settings));
    };

    // Progress is divided by the elasticity before easing, which must not be 0; with 0.5 the
    // curve's input reaches 1 halfway through. This scales the widget's object, while shrink and
    // move act on the container inside it, so the tweens don't overwrite each other.
    const auto appear = std::make_shared<KVNGenericTweener>(
        WhileAlive(widget.get(), [widget, elasticity = timing.appearTweenElasticity](float factor, bool)
            { widget->object().SetLocalScale(Vector3(EaseValue(TweenEasing::ElasticOut, factor / elasticity))); }),
        TweenSettings{.duration = timing.badgeAppearDuration});
    appear->onTweenBegan.AddListener([eventCompleted]
        { PlaySound(eventCompleted ? "weeklyEventCompleteBadgeAppear" : "weeklyEventMilestoneBadgeAppear"); });

    // Shared by shrink and move, so the badge gets smaller as it flies. Appearing for 0.5 and
    // holding for 1.5 seconds make it leave at 2.
    const float moveStart = timing.badgeAppearDuration + timing.holdDuration;
    const auto shrink = KVNScaleTweener::GetPooledTween({badgeScale, badgeScale, 1}, Vector3(timing.minimumBadgeScale),
        container, {.duration = timing.moveToTabDuration, .delay = moveStart, .easing = TweenEasing::CubeIn});
    const auto land = [eventCompleted]
    { PlaySound(eventCompleted ? "weeklyEventCompleteBadgeLand" : "weeklyEventMilestoneBadgeLand"); };
    const auto move = KVNPositionTweener::GetPooledTween(Vector3(0), target, container,
        {.duration = timing.moveToTabDuration, .delay = moveStart, .easing = TweenEasing::CubeIn, .onComplete = land});
    move->onTweenBegan.AddListener([] { PlaySound("weeklyEventBadgeMove"); });

    // A new sequencer for each badge, so no tweens or listeners of the last one remain. The member
    // keeps it within reach for cancelling.
    badgeSequence = std::make_shared<KVNTweenSequencer>();
    badgeSequence->AddTweeners(
        {fading(/*isComing*/ true, {.duration = timing.badgeFadeInDuration, .easing = TweenEasing::IOSEaseIn}), appear,
            shrink, move,
            fading(/*isComing*/ false, {.duration = timing.badgeFadeOutDuration,
                                           .delay = moveStart + timing.moveToTabDuration,
                                           .easing = TweenEasing::CubeIn})});
    badgeSequence->onSequenceCompleted.AddListener(
        [self = Ref(this), onCompleted = std::move(onCompleted)](bool, bool)
        {
            // This component may be gone by the end; then there is no widget to hide, but the
            // caller is still told.
            if (self)
                self->earnedBadgeWidget->object().SetActive(false);
            onCompleted();
        });
    badgeSequence->StartSequence();
}

void VYKSagaMapScreenElements::FadeOutConfettiSound()
{
    constexpr float FADE_SECONDS = 2;
    // Without a celebration so far there is no request, and the empty source makes the test below
    // skip the fade.
    const Ref<AudioSource> source =
        confettiFlutterAudioRequest ? confettiFlutterAudioRequest->audioSource() : Ref<AudioSource>();
    if (source && source->isPlaying())
        KVNAudioSourceVolumeTweener::GetPooledTween(source->volume(), 0, source, {.duration = FADE_SECONDS})->Start();
}
