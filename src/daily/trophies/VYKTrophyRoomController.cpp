/*
 * Runs the trophy room: twelve month tiles, a displayed year and a selected month, shown through
 * several layouts of the same screen. There is one set of tiles, handed to whichever layout is
 * displayed, while the selection goes to all the instanced ones. Init must come first, as it reads
 * the time, wires the buttons and makes the tiles. After that, SetYear, SelectMonth and
 * ResetTrophyRoom change the tiles and pass the result on through ShowSelection.
 */
#include "daily/trophies/VYKTrophyRoomController.h"

#include "ads/banners/KVNBannerAd.h"
#include "content/audio/Sounds.h"
#include "daily/trophies/VYKTrophyRoomMonthButton.h"

REGISTER_COMPONENT(VYKTrophyRoomController);

void VYKTrophyRoomController::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutView::DeclareFields(fields);
    fields.Need("monthTileTemplate", &VYKTrophyRoomController::monthTileTemplate);
}

void VYKTrophyRoomController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts,
    Ref<KVNITimeProvider> timeProvider, const VYKDailyChallengeArchives& archives, std::function<void()> dismiss)
{
    dailyChallengeArchives = &archives;
    dismissCallback = std::move(dismiss);
    // The provider must be stored before the shorter Init runs, which reads the time from it.
    serverTimeProvider = timeProvider;
    Init(currentLayout, supportedLayouts);
}

void VYKTrophyRoomController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    // The base goes first, because the loop below needs the layouts to be there.
    KVNMultiLayoutView::Init(currentLayout, supportedLayouts);
    currDateTime = GetServerDateTime();
    currDisplayedYear = currDateTime.year();
    for (const auto& layout : GetInstancedLayouts())
    {
        layout->Init(currDateTime);
        ConnectButtons(*layout);
    }
    CreateTiles();
    SetTrophyRoomButtonsToLayout();
    ShowSelection(static_cast<KVNMonth>(currDateTime.month()), /*resetScrollPosition*/ true);
}

void VYKTrophyRoomController::ConnectButtons(VYKTrophyRoomElements& layout)
{
    // The year is read when the button is pressed, so repeated presses go on from the year then
    // displayed.
    layout.SetNextYearCallback(WhileAlive(this, [this] { SetYear(currDisplayedYear + 1); }));
    layout.SetPreviousYearCallback(WhileAlive(this, [this] { SetYear(currDisplayedYear - 1); }));
    layout.SetCloseButtonCallback(WhileAlive(this, [this] { Close(); }));
}

void VYKTrophyRoomController::CreateTiles()
{
    for (std::size_t index = 0; index < trophyMonthButtons.size(); ++index)
    {
        auto& tile = monthTileTemplate->Instantiate(object()).Need<VYKTrophyRoomMonthButton>();
        // Months count from 1 and the array from 0, so index 0 becomes January.
        tile.Init(static_cast<KVNMonth>(index + 1), currDateTime);
        tile.SetSelectedCallback(WhileAlive(this, [this](KVNMonth month) { SelectMonth(month); }));
        trophyMonthButtons[index] = tile;
    }
}

void VYKTrophyRoomController::SetHelpButtonCallback(const std::function<void()>& callback)
{
    ForEachLayout([&](VYKTrophyRoomElements& layout) { layout.SetHelpButtonCallback(callback); });
}

KVNDateTime VYKTrophyRoomController::GetServerDateTime() const
{
    // Without a provider the device's clock decides.
    return serverTimeProvider ? serverTimeProvider->currentTime() : KVNDateTime::Now();
}

void VYKTrophyRoomController::SetYear(int year)
{
    // Set before ShowSelection, which takes the year from this field and not as an argument.
    currDisplayedYear = year;
    PlaySound("defaultButtonTapSound");

    std::optional<KVNMonth> selection;
    for (const auto& tile : trophyMonthButtons)
    {
        // The year must be set before the tile is asked whether it is enabled.
        tile->SetYear(year, /*selected*/ false);
        // In the current year the present month is chosen, in another year the first enabled one.
        // If March and May are enabled there, March is selected and May left alone.
        const bool suits = year == currDateTime.year() ? static_cast<int>(tile->month()) == currDateTime.month()
                                                       : tile->itemMonthTileEnabled();
        if (suits && !selection)
        {
            tile->SetSelected(true);
            selection = tile->month();
        }
    }
    // When no tile suits, the layouts show January although no tile is selected.
    ShowSelection(selection.value_or(KVNMonth::January), /*resetScrollPosition*/ true);
}

void VYKTrophyRoomController::SelectMonth(KVNMonth month)
{
    PlaySound("defaultButtonTapSound");
    // The scroll position stays, since the player has just tapped a tile at that place.
    ShowSelection(month, /*resetScrollPosition*/ false);
    for (const auto& tile : trophyMonthButtons)
        if (tile->selected() != (tile->month() == month))
            tile->SetSelected(tile->month() == month);
}

void VYKTrophyRoomController::ResetTrophyRoom()
{
    // Reads the time afresh, so a room last used before a month's end comes back on the new month.
    const KVNDateTime now = GetServerDateTime();
    const auto month = static_cast<KVNMonth>(now.month());
    currDisplayedYear = now.year();
    for (const auto& tile : trophyMonthButtons)
        tile->SetYear(currDisplayedYear, /*selected*/ tile->month() == month);
    SetTrophyRoomButtonsToLayout();
    ShowSelection(month, /*resetScrollPosition*/ true);
}

void VYKTrophyRoomController::ShowSelection(KVNMonth month, bool resetScrollPosition)
{
    // Hidden layouts are told too, so turning the device shows the same month.
    for (const auto& layout : GetInstancedLayouts())
        layout->SetSelectedMonth(currDisplayedYear, month, resetScrollPosition);
}

void VYKTrophyRoomController::SetTrophyRoomButtonsToLayout()
{
    currentlyDisplayedElement()->SetTrophyRoomButtons(trophyMonthButtons);
}

void VYKTrophyRoomController::HandleLayoutChanged(const KVNLayout& currentLayout)
{
    KVNMultiLayoutView::HandleLayoutChanged(currentLayout);
    // Comes after the base call, so that the tiles go to the layout displayed after the change.
    SetTrophyRoomButtonsToLayout();
}

void VYKTrophyRoomController::ViewWillBeShown()
{
    // The layouts not on display are put straight into their presented state, ready for a later
    // switch.
    for (const auto& layout : GetInstancedLayouts())
        if (layout != currentlyDisplayedElement())
            layout->ForceElementsToPresented();
}

void VYKTrophyRoomController::Close()
{
    if (dismissCallback)
        dismissCallback();
}

bool VYKTrophyRoomController::ShouldShowBannerAd() const
{
    // On a tablet held sideways there is no banner, whatever the layout supports.
    const KVNLayout& held = KVNUIManager::currentLayout();
    const bool isTabletSideways =
        held.device == LayoutDevices::Tablet && held.orientation == LayoutOrientations::Landscape;
    return !isTabletSideways && currentlyDisplayedElement()->areBannerAdsSupported();
}

KVNAdManager::BannerAdPosition VYKTrophyRoomController::GetBannerAdPosition() const
{
    return currentlyDisplayedElement()->bannerAdPosition();
}

void VYKTrophyRoomController::ShowBannerAd(const KVNInternalBannerAdDefinition* definition)
{
    for (const auto& layout : GetInstancedLayouts())
        if (layout->bannerAd() && layout->areBannerAdsSupported())
            layout->bannerAd()->Show(definition);
}

void VYKTrophyRoomController::HideBannerAd()
{
    // Unlike ShowBannerAd, this does not ask for support, so a banner is hidden even where the
    // layout no longer supports one.
    for (const auto& layout : GetInstancedLayouts())
        if (layout->bannerAd())
            layout->bannerAd()->Hide(/*resetHeight*/ true);
}
