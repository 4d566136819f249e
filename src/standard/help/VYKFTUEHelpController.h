#pragma once

#include "standard/help/VYKPaginatedPopupController.h"

class Image;
class KVNTimerBase;

/// How to play.
class VYKFTUEHelpController : public VYKPaginatedPopupController
{
public:
    static void DeclareFields(FieldList& fields);

    /// Then it can't be closed before the last page was seen, and a player who waits is shown where to tap. It counts
    /// from the next change of page on.
    void SetKeepOpenUntilEnd(bool keepOpen) { keepOpenUntilEnd = keepOpen; }

    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;
    void ViewWillBeShown() override { FadeBackground(Color::clear, backgroundEndColor); }
    void ViewWillBeDismissed() override { FadeBackground(backgroundEndColor, Color::clear); }
    void DoDestroy() override;

private:
    void OnPageChanged() override;
    void StartButtonFlashTimer();
    void Flash(bool nextButton, bool closeButton);
    void FadeBackground(Color from, Color to);

    Ref<Image> backgroundImage;
    Color backgroundEndColor = Color::clear;
    std::shared_ptr<KVNTweenerBase> backgroundTweener;

    bool keepOpenUntilEnd = false, reachedFinalPage = false;
    std::shared_ptr<KVNTimerBase> flashCountdownTimer;
};
