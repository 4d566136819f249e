#pragma once

#include "presentation/layouts/KVNMultiLayoutPopup.h"
#include "standard/results/VYKResultsElements.h"

class VYKIResultsScreenTray;

/// What a game of the framework shows at its end: a heading, a table whose numbers count up, and two ways on. It never
/// closes by itself; whoever answers its buttons does that.
class VYKResultsController : public KVNMultiLayoutPopup<VYKResultsElements>, public KVNIMenu
{
public:
    /// An upright phone, or one whose screen has other variants, must be this much longer than wide to have room for
    /// the tray.
    static constexpr float GAME_RESULTS_TRAY_SMALL_PHONE_CUTOFF = 1.75f;

    static void DeclareFields(FieldList& fields);

    /// The screen's own action for its buttons; the back key is the first one.
    std::function<void()> delOnButtonOnePressed, delOnButtonTwoPressed;
    void SetupButtonOne(const Phrase& text, std::function<void()> action);
    void SetupButtonTwo(const Phrase& text, std::function<void()> action);

    /// Empty for none.
    void SetHeaderText(const Phrase& text);
    void SetSubHeaderText(const Phrase& text, bool isNewHighScore);
    void SetInfoText(const Phrase& text);
    void InsertTableEntries(const VYKResultsData& data);
    void SetResultIcon(VYKResultIcons icon);
    void SetNextDealButtonFlashing(bool isFlashing);

    void OnButtonOnePressed();
    void OnButtonTwoPressed();

    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KVNLayout& currentLayout) override;
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;
    bool clickingDimmerDismissesView() const override { return false; }

private:
    void ChooseTemplates(const KVNLayout& currentLayout);
    bool IsTraySupported(const KVNLayout& layout) const;
    /// None for null.
    void MakeRoomForTray(const VYKIResultsScreenTray* tray);

    /// They take the place of those for the same devices while there is a tray.
    std::vector<TemplatePtr> alternativeLayoutTemplates;
    bool isUsingAlternativeTemplates = false;
    Subscription frameRateBlocker;
};
