#pragma once

#include "events/data/VYKEventMapTheme.h"
#include "events/data/VYKWeeklyEventsData.h"
#include "events/map/VYKEventBadgeWidget.h"
#include "events/map/VYKSagaMapProgressionElement.h"
#include "presentation/controls/KVNLongPressButton.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"
#include "presentation/tweens/KVNTweenSequencer.h"

class KVNAudioRequest;

/// One variant of the event map's screen: a header above the map and a footer below.
class VYKSagaMapScreenElements : public KVNMultiLayoutElementBase
{
public:
    /// What of the canvas no control should lie on.
    struct Insets
    {
        float left = 0, bottom = 0, right = 0, top = 0;
    };

    static void DeclareFields(FieldList& fields);

    void Configure(const Phrase& locationName, const VYKEventMapTheme& theme,
        const VYKIProgressionElementsDataSource& progression);
    void ApplyInsets(const Insets& insets);
    const UIRect& GetScrollArea() const { return *scrollArea; }

    void SetPlayButtonEnabled(bool isEnabled, bool shouldGleam);
    void UpdatePlayButtonText(Phrase buttonText, bool isLevelBlocked);
    void UpdateTimeLeftLabel(Phrase text) { textCountdownTimer->SetText(std::move(text)); }

    /// The new badge appears before the map and flies to the badges' button. Calls back at its end.
    void PlayWeeklyEventsBadgeEarnedAnimation(const VYKWeeklyEventDefinition& eventDefinition,
        const VYKWeeklyEventsData& eventsData, VYKWeeklyEventBadgeStatus status, bool eventCompleted,
        const std::string& eventStartYear, std::function<void()> onCompleted);
    void FadeOutConfettiSound();

    // May all be missing
    Ref<KVNLongPressButton> buttonPlay;
    Ref<Button> buttonHome, settingsButton, goalsButton, badgeButton;

private:
    void PrepareBadge(const VYKWeeklyEventDefinition& eventDefinition, VYKWeeklyEventBadgeStatus status,
        const std::string& eventStartYear);
    void StartDimmer(const WeeklyEventsSagaMapBadgeNodeConfig& timing);
    void StartBadgeFlight(
        const WeeklyEventsSagaMapBadgeNodeConfig& timing, bool eventCompleted, std::function<void()> onCompleted);

    Ref<Label> locationNameText, textCountdownTimer;
    Ref<VYKSagaMapProgressionElement> progressionElement;
    Ref<UIRect> headerBackgroundRect, footerBackgroundRect, footerContentRect, scrollArea;
    std::vector<Ref<UIRect>> headerContentRects;
    /// Without insets; known once the elements are configured.
    float headerBackgroundHeight = 0, footerBackgroundHeight = 0;
    Ref<Image> headerImage, footerImage, subheaderImage, homeButtonImage, progressionBarImage;
    std::vector<Ref<Image>> dividerImages;
    Ref<SceneObject> buttonPlayAD;
    /// Lets the play button gleam; without one it never does.
    std::shared_ptr<Material> buttonPlayMaterial;

    TemplatePath badgeWidgetTemplate;
    float badgeScale = 0.3f;
    Ref<VYKEventBadgeWidget> earnedBadgeWidget;
    std::shared_ptr<KVNTweenSequencer> badgeSequence;
    std::shared_ptr<KVNAudioRequest> confettiFlutterAudioRequest;
};
