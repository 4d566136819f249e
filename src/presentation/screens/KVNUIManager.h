#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "core/app/KVNSingletonBehaviour.h"
#include "core/flow/KVNEvent.h"
#include "engine/basics/Values.h"
#include "engine/data/Template.h"
#include "engine/interface/Canvas.h"
#include "engine/scene/SceneObject.h"
#include "presentation/layouts/KVNLayout.h"
#include "presentation/screens/KVNIPresentableUIView.h"
#include "presentation/screens/KVNPresentationParams.h"

class AnimationPlayer;
class Camera;
class KVNBackgroundDimmerShared;
class KVNIMultiLayoutUI;
class KVNPositionTweener;
class KVNTweenerBase;
class KVNVessaAnimationTweener;
struct KVNMessageBoxConfig;

/// Stacks screens and popups: runs their ways in and out, darkens what lies behind them, switches off what a covering
/// one hides, and hands the back key to the top one.
///
/// It also keeps the interface in step with the screen. Everything is laid out on a canvas whose short side is always
/// 2048 units long; whoever looks different on a phone, on a tablet, upright or sideways listens to `onLayoutChanged`.
///
/// The game's own manager derives from it and adds the bars and message boxes.
class KVNUIManager : public KVNSingletonManagerBehaviour<KVNUIManager>
{
public:
    using Callback = std::function<void()>;
    using TweenerPtr = std::shared_ptr<KVNTweenerBase>;

    static constexpr float FOUR_THREE_ASPECT_RATIO = 4.0f / 3, SIXTEEN_NINE_ASPECT_RATIO = 16.0f / 9;
    /// How far beyond the canvas's edge a view waits, as a part of its own size.
    static constexpr float GAP_FROM_ANCHOR_FACTOR = 1.5f;
    /// For those who scale with the density of the screen.
    static constexpr int STANDARD_DPI = 160;

    static void DeclareFields(FieldList& fields);

    // Showing and dismissing
    /// Puts the view on top. Without a tweener of the caller's it comes as its presentation parameters say, or at once
    /// when it has none. One that is leaving counts as gone, and turns round where it is. Nothing happens, and no
    /// callback runs, when the view is there already.
    virtual void ShowView(KVNIPresentableUIView& view, TweenerPtr tweener = nullptr, Callback onShown = {},
        bool addTweenIfMissing = true, bool playDefaultSound = true);
    /// False, and no callback, when the view is not there or leaves already; or when it is not the top one and the
    /// caller minds.
    bool DismissView(KVNIPresentableUIView& view, TweenerPtr tweener = nullptr, Callback onDismissed = {},
        bool addTweenIfMissing = true, bool ignoreViewState = true, bool playDefaultSound = true);
    /// For flows that must not stop: goes on when the view has gone, also when it was leaving already, was not there or
    /// was never made.
    void DismissViewAndGoOn(KVNIPresentableUIView* view, Callback goOn);
    /// At once, unless the view is on its way out. For those who fill a view anew before they show it again.
    void AfterViewHasLeft(const KVNIPresentableUIView& view, Callback goOn);
    /// Also ends a way out that is under way.
    void DismissViewImmediately(KVNIPresentableUIView& view, bool playDefaultSound = true);
    virtual void DismissAllViewsImmediately();
    /// False when nobody had a use for it.
    virtual bool OnAndroidBackButtonPressed();

    /// From nothing to one view, and back. The game's clock stands still in between.
    KVNEvent<> onViewBlocked, onViewUnblocked;
    KVNEvent<> OnViewDismissed;

    // Who is there. A leaving view is on the stack until it is gone.
    bool IsViewDisplayed(const KVNIPresentableUIView& view) const;
    bool IsViewDisplayed() const { return !displayedViews.empty(); }
    bool WillAnyViewBeShowing() const { return GetTopDisplayedView() != nullptr; }
    bool IsViewAnimating() const;
    bool IsViewAnimating(const KVNIUIView& view) const;
    /// The highest one that stays, or null.
    KVNIPresentableUIView* GetTopDisplayedView() const;
    /// The highest one even if it is leaving, or null.
    KVNIPresentableUIView* GetTopmostUI() const;
    /// Whether a view of exactly this class is there, be it leaving.
    bool IsViewTypeDisplayed(const std::type_info& type) const;
    /// The lowest view that is a `T` and stays, or null.
    template <class T>
    T* GetShowingUI() const
    {
        for (const StackedView& stacked : displayedViews)
            if (T* found = stacked.isLeaving ? nullptr : dynamic_cast<T*>(stacked.view.get()))
                return found;
        return nullptr;
    }
    template <class T>
    bool IsShowingUI() const
    {
        return GetShowingUI<T>() != nullptr;
    }

    /// The bars that are there unless a view covers them. They are updated after the stack.
    std::vector<Ref<KVNIPersistentUI>> persistentViews;
    /// Switches everything off that a covering view hides. True when nothing covers the board.
    bool CheckForUIVisibility() { return CheckForUIVisibility(static_cast<int>(displayedViews.size()) - 1); }
    /// As if the views above that place of the stack were not there.
    virtual bool CheckForUIVisibility(int startingIndex);

    /// For screens that have a variant for each kind of device; see `KVNMultiLayoutUI`.
    template <class T>
    T& InstantiateMultiLayoutUI(const Template& screen)
    {
        const auto init = [this](SceneObject& made) { made.Need<T>().Init(currentLayout(), supportedLayouts()); };
        return InstantiateScreen(screen, init).template Need<T>();
    }
    template <class T>
    T& InstantiateMultiLayoutUI(const TemplatePath& screen)
    {
        return InstantiateMultiLayoutUI<T>(*screen.Load());
    }
    /// The screen that `kept` refers to; it is made when it is asked for the first time.
    template <class T>
    T& GetOrInstantiate(Ref<T>& kept, const TemplatePath& screen)
    {
        if (!kept)
            kept = InstantiateMultiLayoutUI<T>(screen);
        return *kept;
    }
    /// The same for whoever has no place to keep it: everybody who names that file gets the same screen.
    KVNIPresentableUIView& GetSharedScreen(const TemplatePath& screen);

    virtual void HandleHandednessChanged(KVNHandedness handedness);

    /// For what lies behind the next popups, in place of the usual darkness.
    void SetBackgroundDimmerColor(Color color);
    void ResetBackgroundDimmerColor();

    virtual void ShowMessageBox(const KVNMessageBoxConfig& config) = 0;
    virtual void ShowInternetConnectionRequired(Callback onDismissed = {}) = 0;
    virtual void ShowAdNotAvailableMessage(Callback onConfirm = {}) = 0;
    virtual void ShowNoSkippingAdMessage(Callback onConfirm = {}) = 0;

    // The canvas
    /// What is held in the hand now. It changes in place, so whoever refers to it always sees the present one.
    static const KVNLayout& currentLayout() { return _currentLayout; }
    /// The kind of device this run is on; however it is held.
    const KVNLayout& supportedLayouts() const { return _supportedLayouts; }
    /// Raised when the screen is turned or resized, and once more with the next update, when everything has its size.
    KVNEvent<const KVNLayout&> onLayoutChanged;
    /// "phonePortrait", "padLandscape" and so on.
    virtual std::string GetCurrentDeviceAndOrientationString() const;

    /// The canvas that screens are made for, held sideways. Its shorter side is that long on every screen.
    float TargetWidth = 2732, TargetHeight = 2048;
    Vector2 GetCanvasSize() const;
    /// On this screen, if it were held that way.
    virtual Vector2 GetCanvasSizeForOrientation(bool isPortrait) const;
    /// Pixels a canvas unit.
    float GetCanvasScaleFactor() const;
    /// In canvas units, origin at the bottom left.
    Rect GetSafeAreaInUISpace() const;
    /// How far the unsafe margins reach in, in canvas units.
    static float safeAreaLeftOffset() { return _safeAreaLeftOffset; }
    static float safeAreaRightOffset() { return _safeAreaRightOffset; }
    static float safeAreaTopOffset() { return _safeAreaTopOffset; }
    static float safeAreaBottomOffset() { return _safeAreaBottomOffset; }
    /// Makes a rectangle that is stretched over the whole canvas cover just the safe area.
    void UpdateFullscreenRectTransformToSafeAreaSize(UIRect& rect) const;

    /// Canvas units from the canvas's centre.
    Vector2 WorldToUISpace(Vector3 world, const Camera& camera) const;
    /// Canvas units to pixels, from the same origin.
    Vector2 UIToScreenSpace(Vector2 point) const;
    /// How much room the view and all that is active below it take: in canvas units, or in another object's space.
    Bounds CalculateViewBounds(const SceneObject& view, const SceneObject* relativeTo = nullptr) const;
    Vector2 CalculateViewSize(const SceneObject& view, const SceneObject* relativeTo = nullptr) const;

    /// A view's way in or out, not started. With the current values it begins where the view is now.
    TweenerPtr CreateTweener(KVNIPresentableUIView& view, const KVNPresentationParameter& parameter,
        bool useCurrentValues = false, Callback onComplete = {});
    TweenerPtr CreateTweener(SceneObject& target, const KVNPresentationParameter& parameter,
        bool useCurrentValues = false, Callback onComplete = {});
    /// From one place around the canvas to another.
    std::shared_ptr<KVNPositionTweener> CreateUIMovementTweener(SceneObject& target, KVNAnchor fromDirection,
        KVNAnchor toDirection, bool useCurrentPos = false, float duration = KVNPresentationParameter::DEFAULT_DURATION,
        Callback onComplete = {}, TweenEasing easing = TweenEasing::Linear, AnimationCurve curve = {});
    /// Through a clip, in its own time. The object needs no player yet.
    std::shared_ptr<KVNVessaAnimationTweener> CreateVessaAnimationTweener(SceneObject& target, AnimationClipPtr clip,
        Callback onComplete = {}, TweenEasing easing = TweenEasing::Linear, AnimationCurve curve = {});
    std::shared_ptr<KVNVessaAnimationTweener> CreateVessaAnimationTweener(AnimationPlayer& player,
        AnimationClipPtr clip, Callback onComplete = {}, TweenEasing easing = TweenEasing::Linear,
        AnimationCurve curve = {});
    /// A place around the canvas, as a local position below a parent whose origin is the canvas's centre; the offset
    /// leads further out.
    Vector2 GetCanvasPosition(KVNAnchor anchor, Vector2 offset = Vector2(0)) const;

    UIRect& GetUiRoot() const { return uiRootCanvas->rect(); }
    Canvas& GetUIRootCanvas() const { return *uiRootCanvas; }
    /// Sees the canvas as large as the screen, for those who convert between the interface and another camera's world.
    Camera& GetUiCamera() const;

    // What happens by itself when the screen changes
    virtual void UpdateUICanvasScaler();
    void UpdateSafeAreaEdgeOffsets();
    void CheckCurrentLayout();

    void DoFirstUpdate() override;
    void DoUpdate(KVNTimeVals timeVals) override;

protected:
    // What happens on the way. Those who override these call the base class's.
    virtual void HandlePushedView(KVNIPresentableUIView& view);
    virtual void HandleViewPushAnimationStarted(bool /*playDefaultSound*/) {}
    virtual void HandleShownView(KVNIPresentableUIView& view);
    virtual void HandleViewThatWillBeDismissed(KVNIPresentableUIView& view);
    virtual void HandleViewPopAnimationStarted(bool /*playDefaultSound*/) {}
    virtual void HandlePoppedView(KVNIPresentableUIView& view);

    virtual void HandleScreenResize(int width, int height);
    /// All ways in and out end at once.
    virtual void HandleUIChange();
    virtual void UpdateDisplayedUILayout(const KVNLayout& layout);

    /// Puts it on the canvas. When `setUp` throws, nothing of it stays: half a screen would lie over the game for good.
    SceneObject& InstantiateScreen(const Template& screen, const std::function<void(SceneObject&)>& setUp);

    struct StackedView
    {
        Ref<KVNIPresentableUIView> view;
        bool isLeaving = false;
        /// Its way in or out, while it is under way.
        TweenerPtr animation;
        /// What brings in its parts; may be missing.
        TweenerPtr partsAnimation;
        /// Those who go on when it has gone.
        std::vector<Callback> waiting;
    };
    /// The last one is on top.
    std::vector<StackedView> displayedViews;
    Ref<Canvas> uiRootCanvas;
    /// As large as the root one.
    std::vector<Ref<Canvas>> secondaryCanvases;
    Ref<KVNBackgroundDimmerShared> sharedBackgroundDimmer, sharedSafeAreaDimmer;

private:
    void ForgetLostViews();
    void UpdatePersistentViews(KVNTimeVals timeVals);

    StackedView* FindStacked(const KVNIPresentableUIView& view);
    StackedView* FindComingIn();
    void OnViewArrived(const Ref<KVNIPresentableUIView>& view, const Callback& onShown);
    void OnViewLeft(const Ref<KVNIPresentableUIView>& view, const Callback& onDismissed);
    void PlaceFingerCatcher();
    void TellWhenBlocked();
    void TellWhenUnblocked();

    TweenerPtr StartPartsAnimation(KVNIPresentableUIView& view);

    void DimBackgroundForView(KVNIPresentableUIView& view);
    void ClearDimmerForView(KVNIPresentableUIView& view);
    void CreateSharedSafeAreaDimmerIfNeeded();

    void UpdateDragThreshold();

    static inline float _safeAreaLeftOffset = 0, _safeAreaRightOffset = 0, _safeAreaTopOffset = 0,
                        _safeAreaBottomOffset = 0;
    static inline KVNLayout _currentLayout;
    KVNLayout _supportedLayouts;
    int defaultDragThreshold = 15;
    /// Whoever was told of a new layout is told again with the next update.
    bool needsToTriggerSizeChange = false;
    bool isBlocked = false;
    /// Lies right below a popup that comes in, or over a page, and takes the second half of a double tap.
    Ref<SceneObject> fingerCatcher;
    /// The bars that have had their first update.
    std::vector<Ref<KVNIPersistentUI>> startedBars;
    std::map<std::string, Ref<KVNIMultiLayoutUI>> sharedScreens;
};
