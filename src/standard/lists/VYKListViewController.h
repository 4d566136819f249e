#pragma once

#include "ads/banners/KVNIBannerAdDisplayer.h"
#include "presentation/layouts/KVNMultiLayoutPopup.h"
#include "presentation/screens/ViewFade.h"
#include "standard/lists/VYKListViewElements.h"

/// A menu that scrolls: a page on phones, a popup on tablets. It owns no settings; its entries read and write their
/// owner's. Nor does it dismiss itself: its button, the back key and a tap beside it all call `delOnDoneButtonPressed`.
class VYKListViewController : public KVNMultiLayoutPopup<VYKListViewElements>, public KVNIBannerAdDisplayer
{
public:
    std::function<void()> delOnDoneButtonPressed;
    /// Once for each showing.
    std::function<void()> delOnFirstScrolled;
    bool destroyOnDismiss = false;

    void SetLabelStrings(const Phrase& title, const Phrase& doneButtonText);
    /// The button is hidden until then. Actions add up.
    void ConfigureResetButton(const Phrase& text, const std::function<void()>& action);

    /// In place of those that it has.
    void AddEntries(const VYKListViewEntries& entries);
    void ClearEntries();
    /// Every row reads its entry again.
    void Refresh();

    // Single rows, in all layouts
    std::vector<Ref<VYKListViewEntryBase>> GetAllListViewEntriesForID(std::string_view id) const;
    /// Headers and spacers are left alone.
    void RefreshEntry(std::string_view id);
    void UpdateEntrySettingName(std::string_view id, const Phrase& name);
    void UpdateEntrySettingDescription(std::string_view id, const Phrase& description);
    void ToggleEntrySetting(std::string_view id, bool isShown);
    void ForEachEntryModel(const std::function<void(VYKListViewEntryModelBase&)>& action) const;

    // Sections
    void ToggleHeaderCollapseState(std::string_view id, bool collapse);
    void SetAllHeadersCollapseState(bool collapse);
    void CollapseAllHeaders() { SetAllHeadersCollapseState(true); }
    void ExpandAllHeaders() { SetAllHeadersCollapseState(false); }

    void OnDoneButtonPressed();

    bool ShouldShowBannerAd() const override { return currentlyDisplayedElement()->areBannerAdsSupported(); }
    KVNAdManager::BannerAdPosition GetBannerAdPosition() const override;
    void ShowBannerAd(const KVNInternalBannerAdDefinition* definition) override;
    void HideBannerAd() override;

    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KVNLayout& currentLayout) override;
    void ViewWillBeShown() override;
    void ViewWasShown() override { viewWasShown = true; }
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    void Close() override { OnDoneButtonPressed(); }
    bool onlyDimTablet() const override { return true; }
    bool clickingDimmerDismissesView() const override { return IsTabletLayout(); }

private:
    bool IsTabletLayout() const;
    void ChangeSetting(std::string_view id, const std::function<void(VYKListViewEntryModelSettingBase&)>& change);
    void OnScrollRectValueChanged(Vector2 position);

    bool viewWasShown = false, viewWasScrolled = false;
    ViewFade fade;
};
