#pragma once

#include "ads/KVNAdManager.h"
#include "engine/data/Template.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"
#include "standard/lists/VYKListViewEntryBase.h"

class KVNBannerAd;
class KVNButton;
class Label;
class ScrollView;

/// A list in one layout: its title, its buttons, and a row for every entry.
class VYKListViewElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    Ref<Label> titleLabel;
    Ref<KVNButton> doneButton;
    /// May be missing.
    Ref<KVNButton> resetButton;
    Ref<ScrollView> scrollView;

    /// In place of those that it has.
    void AddEntries(const VYKListViewEntries& entries);
    void ClearEntries();
    /// One for each entry; empty where there is no template for it.
    const std::vector<Ref<VYKListViewEntryBase>>& entryViews() const { return _entryViews; }
    void ForEachEntryView(const std::function<void(VYKListViewEntryBase&)>& action) const;

    bool IsLongerThanItsView() const;
    void ResetScrollRect();
    /// Scrolls just so far that the row is in view; with `alignWithTop`, one that comes from below goes to the top.
    void FocusOnEntry(const VYKListViewEntryBase& row, float seconds, bool alignWithTop);
    void FocusOnEntry(const VYKListViewEntryModelBase& entry, float seconds, bool alignWithTop);

    virtual bool areBannerAdsSupported() const { return _areBannerAdsSupported; }
    KVNAdManager::BannerAdPosition bannerAdPosition = KVNAdManager::BannerAdPosition::TopCenter;
    /// May be missing.
    Ref<KVNBannerAd> bannerAd;
    void OnBannerAdShown() { FitBelowHeaderArea(); }
    void OnBannerAdHidden() { FitBelowHeaderArea(); }

    void DoCreate() override;
    /// What was changed elsewhere shows when the list comes back.
    void DoEnable() override;

private:
    Ref<VYKListViewEntryBase> MakeRow(const VYKListViewEntryModelBase& entry);
    const UIRect& viewport() const;
    void FitBelowHeaderArea();
    void ShowFillerIfThereIsRoom(Vector2 scrollPosition);

    /// One for each class of row.
    std::vector<TemplatePtr> rowTemplates;
    /// A picture for the room that a short list leaves empty. May be missing.
    Ref<UIRect> filler;
    bool _areBannerAdsSupported = false;
    /// On a page: what grows with the banner's slot, and what gives way to it. May be missing.
    Ref<UIRect> headerArea, scrollArea;
    std::vector<Ref<VYKListViewEntryBase>> _entryViews;
};
