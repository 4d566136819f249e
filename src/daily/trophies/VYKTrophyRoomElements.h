#pragma once

#include <functional>
#include <span>

#include "ads/KVNAdManager.h"
#include "core/time/KVNDateTime.h"
#include "core/time/KVNMonth.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"

class Button;
class KVNBannerAd;
class Label;
class ScrollView;
class VYKSelectedTrophyOverview;
class VYKTrophyRoomMonthButton;

/// One variant of the trophy room: the year with its arrows, a place for the tiles, and the selected month at large.
class VYKTrophyRoomElements : public KVNMultiLayoutElementBase
{
public:
    using Callback = std::function<void()>;

    static void DeclareFields(FieldList& fields);

    void Init(KVNDateTime now);
    void SetSelectedYear(int year, bool resetScrollPosition);
    void SetSelectedMonth(int year, KVNMonth month, bool resetScrollPosition);
    /// Takes them in, the last one as the first sibling.
    void SetTrophyRoomButtons(std::span<const Ref<VYKTrophyRoomMonthButton>> tiles);

    bool IsNextYearButtonEnabled(int year) const { return year < currDateTime.year(); }
    bool IsPreviousYearButtonEnabled(int year) const;
    bool nextYearButtonEnabled() const;
    void SetNextYearButtonEnabled(bool enabled);
    bool previousYearButtonEnabled() const;
    void SetPreviousYearButtonEnabled(bool enabled);

    // Each adds to what a click does already.
    void SetNextYearCallback(Callback callback);
    void SetPreviousYearCallback(Callback callback);
    void SetCloseButtonCallback(Callback callback);
    void SetHelpButtonCallback(Callback callback);

    virtual bool areBannerAdsSupported() const { return _areBannerAdsSupported; }
    KVNAdManager::BannerAdPosition bannerAdPosition() const { return _bannerAdPosition; }
    /// May be missing.
    const Ref<KVNBannerAd>& bannerAd() const { return _bannerAd; }

private:
    bool _areBannerAdsSupported = false;
    KVNAdManager::BannerAdPosition _bannerAdPosition = KVNAdManager::BannerAdPosition::TopCenter;
    Ref<KVNBannerAd> _bannerAd;
    Ref<SceneObject> monthTrophyParent;
    Ref<VYKSelectedTrophyOverview> selectedTrophyOverview;
    Ref<Label> yearText;
    Ref<Button> previousYearButton, nextYearButton, closeButton, helpButton;
    Ref<ScrollView> scrollRect;
    KVNDateTime currDateTime;
};
