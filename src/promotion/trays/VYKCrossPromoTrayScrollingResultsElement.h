#pragma once

#include "promotion/trays/ResultsTrayOpenAnimType.h"
#include "promotion/trays/VYKCrossPromoTrayScrollingBase.h"

class KVNNonDrawableGraphic;
class KVNTweenSequencer;

/// One variant of the tray under the results. Its content is anchored at the left of the window.
class VYKCrossPromoTrayScrollingResultsElement : public VYKCrossPromoTrayScrollingBase
{
public:
    VYKCrossPromoTrayScrollingResultsElement();
    ~VYKCrossPromoTrayScrollingResultsElement() override;
    static void DeclareFields(FieldList& fields);

    void Init(Action trayReadyCallback, Action trayClosedCallback) override;
    /// Asked with a button's index before each impression; it says no to those that have had theirs.
    void SetAttemptPromoImpressionCallback(std::function<bool(int index)> callback);
    void SetTrayBackgroundColor(Color color);
    /// In canvas units.
    float GetResultsTrayHeight() const { return HeightOnCanvas(*trayBackground); }

    /// Without a selector: a scroll when that is switched on, else a bounce when the manager wants one.
    ResultsTrayOpenAnimType GetOpenAnimType() const;
    ResultsTrayOpenAnimTypeSelector resultsTrayOpenAnimSelector;
    bool shouldAutoScroll() const { return _shouldAutoScroll; }
    void SetAutoScrolling(bool isOn) { _shouldAutoScroll = isOn; }
    void CancelOpenTweenSequence();
    /// For a control in the tray's file.
    void OnTrayClickedDuringAnimation();

    void DoDestroy() override { CancelOpenTweenSequence(); }

private:
    void OnTrayWillOpen() override;
    void OnTrayOpen() override;
    void OnTrayClose() override { CancelOpenTweenSequence(); }
    void TriggerImpressionOnVisibleButtons() override;

    void SetupScrollOpenSequence();
    void SetupBounceSequence();
    void OnOpenSequenceEnded(bool isCancelled, bool isUndo);

    Ref<UIRect> trayBackground;
    Ref<Image> trayBackgroundImg;
    /// Keeps fingers off while the buttons bounce.
    Ref<KVNNonDrawableGraphic> inputBlocker;
    bool _shouldAutoScroll = false;
    std::function<bool(int)> attemptPromoImpressionAction;
    /// Null unless an opening animation runs.
    std::unique_ptr<KVNTweenSequencer> openTweenSequenceController;
};
