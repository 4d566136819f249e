#pragma once

#include <functional>
#include <memory>

#include "engine/interface/CanvasGroup.h"
#include "engine/interface/Image.h"
#include "engine/text/Label.h"
#include "presentation/layouts/KVNMultiLayoutUI.h"

/// The hint banner in one layout.
class VYKHintsBannerElements : public Component, public KVNIMultiLayoutElement
{
public:
    static void DeclareFields(FieldList& fields);

    const KVNLayout& layoutType() const override { return _layoutType; }

    Ref<Image> hintBanner;
    Ref<Label> hintLabel;

private:
    KVNLayout _layoutType;
};

/// Tells a hint in words, and goes by itself.
class VYKHintsBannerController : public KVNMultiLayoutUI<VYKHintsBannerElements>
{
public:
    static void DeclareFields(FieldList& fields);

    /// With a negative fade-out it stays until it is cancelled.
    void ShowBannerWithText(const Phrase& text, float fadeInDuration, float showTime, float fadeOutDuration,
        std::function<void()> onFadeOutComplete = {});
    /// At once; nobody is told.
    void CancelHintUI();

    void SetHintText(const Phrase& text);
    void SetCanvasPosition(Vector2 position);
    float GetHeight() const;
    void SetWidth(float width);

    void DoDestroy() override;

private:
    void StopFading();
    std::shared_ptr<KVNTweenerBase> StartFade(float from, float to, float delay, float duration);

    Ref<CanvasGroup> hintFadeTarget;
    std::shared_ptr<KVNTweenerBase> fadeInTweener, fadeOutTweener;
};
