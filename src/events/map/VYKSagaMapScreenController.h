#pragma once

#include <map>

#include "events/map/VYKSagaMapScreenElements.h"
#include "events/map/VYKSagaMapWorldSpaceController.h"
#include "presentation/layouts/KVNMultiLayoutView.h"

/// The screen around the event map. While it is shown, the map's cameras take the place of the game's.
///
/// Whoever opens it makes a new one, configures it and shows it; it destroys itself when it has gone.
class VYKSagaMapScreenController : public KVNMultiLayoutView<VYKSagaMapScreenElements>
{
public:
    /// What a camera of the game sees when no map hides that.
    struct CameraDefaultSettings
    {
        std::uint32_t cullingMask = 0;
    };

    static void DeclareFields(FieldList& fields);

    void Configure(VYKSagaMapWorldSpaceController& worldSpaceController, std::function<void()> onViewDismiss);
    bool isShowing() const { return _isShowing; }

    void SetPlayButtonEnabled(bool isEnabled, bool shouldGleam);
    void UpdatePlayButtonText(const Phrase& buttonText, bool isLevelBlocked);
    /// May be called every frame: the text is written once a second.
    void UpdateTimeLeftLabel(int secondsLeftToRefreshTime, const Phrase& formattedTimeLeft);
    void SetSagaMapToLevel(int level, bool updateElementPositions, bool sagaMapShown);
    void SetSagaMapLevelMarkerToLevel(int markerLevel);
    /// For the badge that the won level has earned. Calls back once; false when there was nothing to show.
    void AttemptShowBadgeEarnedAnimation(int levelWon, const VYKWeeklyEventDefinition& eventDefinition,
        const VYKWeeklyEventsData& eventsData, VYKWeeklyEventBadgeStatus eventBadgeStatus, bool eventCompleted,
        const std::string& eventStartYear, std::function<void(bool hasShown)> onAnimationCompleted);

    // For a game that needs its own world for a moment
    void HideTemporarily();
    void ShowTemporarily();

    virtual void HomeButtonPressed();

    void HandleLayoutChanged(const KVNLayout& layout) override;
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    void Close() override { HomeButtonPressed(); }

protected:
    /// Those that shall not see the game meanwhile.
    virtual std::vector<Ref<Camera>> GetGameCameras() const { return {}; }
    virtual void OnPlayButtonClicked();
    virtual void OnPlayButtonLongPress() { OnPlayButtonClicked(); }
    virtual void ShowSettings();
    virtual void ShowGoals();
    virtual void ShowBadgesScreen();

private:
    void BindButtons(VYKSagaMapScreenElements& elements);
    void UpdateThemedElements();
    void UpdateScrollAreaMask();
    void ShowSagaMap();
    void HideSagaMap();
    void SetMapCamerasActive(bool areActive);
    void HideGameCameras();
    void ShowGameCameras();

    Ref<VYKSagaMapWorldSpaceController> sagaMapWorldSpaceController;
    /// Lies over what is seen of the map.
    Ref<UIRect> scrollAreaMask;
    VYKSagaMapProgressionElementsDataSource progressionDataSource;
    bool buttonsConfigured = false;
    std::function<void()> viewDismissCallback;
    std::optional<int> prevTimeLeftSeconds;
    std::vector<std::pair<Ref<Camera>, CameraDefaultSettings>> gameCamerasDefaultSettings;
    bool _isShowing = false;
};
