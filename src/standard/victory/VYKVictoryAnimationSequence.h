#pragma once

#include <memory>

#include "core/flow/KVNISequence.h"
#include "engine/scene/Ref.h"
#include "engine/text/Phrase.h"

class KVNTweenerBase;
class VYKVictoryAnimation;

/// The step that shows the victory banner for as long as its clip lasts. A touch skips it.
class VYKVictoryAnimationSequence : public KVNISequence, public Referable
{
public:
    struct FontSizes
    {
        float largest, smallest;
    };

    struct Banner
    {
        Ref<VYKVictoryAnimation> victoryUI;
        Phrase headerText, subheaderText;
        bool gotNewRecord = false;
        /// The banner stands still.
        bool useReducedAnimMode = false;
        FontSizes standardFontSize{200, 100}, smallFontSize{150, 100};
    };

    explicit VYKVictoryAnimationSequence(Banner banner) : banner(std::move(banner)) {}

    bool canBeSkipped() const override { return true; }
    bool canBeAutoSkipped() const override { return true; }
    void StartSequence(std::function<void()> onComplete) override;
    /// Never calls back.
    void CancelSequence(bool performCallback, bool immediate) override;
    float GetDuration() const override;

protected:
    // What a game may do otherwise.
    virtual void ShowVictoryUI();
    /// Calls `OnAnimationComplete` at its end.
    virtual void StartAnimation();
    virtual void OnAnimationComplete();

private:
    Banner banner;
    std::function<void()> onSequenceComplete;
    std::shared_ptr<KVNTweenerBase> sequenceTweener;
};
