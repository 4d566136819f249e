#pragma once

#include <array>

#include "ads/banners/KVNIBannerAdDisplayer.h"
#include "core/time/KVNITimeProvider.h"
#include "daily/trophies/VYKTrophyRoomElements.h"
#include "presentation/layouts/KVNMultiLayoutView.h"

class VYKDailyChallengeArchives;

/// The trophies of one year, a tile for each month. It is made anew for every opening and destroys itself when it has
/// gone, and with it all its pictures. It needs the daily-challenge manager.
///
/// The twelve tiles exist once and move to the variant that is shown.
class VYKTrophyRoomController : public KVNMultiLayoutView<VYKTrophyRoomElements>, public KVNIBannerAdDisplayer
{
public:
    static void DeclareFields(FieldList& fields);

    /// `dismiss` is what the close button and the back key do.
    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts, Ref<KVNITimeProvider> timeProvider,
        const VYKDailyChallengeArchives& archives, std::function<void()> dismiss);
    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;
    void SetHelpButtonCallback(const std::function<void()>& callback);

    /// The device's without a time provider.
    KVNDateTime GetServerDateTime() const;
    /// Selects the present month in the present year, in another the first one that has a tile.
    void SetYear(int year);
    void SelectMonth(KVNMonth month);
    /// Back to the present month, with the crowns as they are now.
    void ResetTrophyRoom();
    void SetTrophyRoomButtonsToLayout();

    void HandleLayoutChanged(const KVNLayout& currentLayout) override;
    void ViewWillBeShown() override;
    void ViewWasDismissed() override { object().Destroy(); }
    void Close() override;

    bool ShouldShowBannerAd() const override;
    KVNAdManager::BannerAdPosition GetBannerAdPosition() const override;
    void ShowBannerAd(const KVNInternalBannerAdDefinition* definition) override;
    void HideBannerAd() override;

private:
    void CreateTiles();
    void ConnectButtons(VYKTrophyRoomElements& layout);
    void ShowSelection(KVNMonth month, bool resetScrollPosition);

    TemplatePtr monthTileTemplate;
    std::array<Ref<VYKTrophyRoomMonthButton>, 12> trophyMonthButtons;

    std::function<void()> dismissCallback;
    Ref<KVNITimeProvider> serverTimeProvider;
    const VYKDailyChallengeArchives* dailyChallengeArchives = nullptr;
    /// When it was opened.
    KVNDateTime currDateTime;
    int currDisplayedYear = 1;
};
