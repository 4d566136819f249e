#pragma once

#include <functional>
#include <vector>

#include "engine/controls/ScrollView.h"
#include "engine/data/Template.h"
#include "events/map/VYKEventBadgeWidget.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"

class VYKWeeklyEventsManager;
class KVNDateTime;

/// The parts of the badges screen, for one way to hold the device: one year a page, the newest badge first.
class VYKWeeklyEventsBadgesScreenElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    void SetupBadgePageArrowButtons(std::function<void()> onLeft, std::function<void()> onRight);
    void SetCloseButtonCallback(std::function<void()> action) { buttonClose->SetClickAction(std::move(action)); }
    /// The device's margins above and below, in canvas units.
    void HandleScreenSizeChanged(float top, float bottom);

    void SetBadgePageYearShown(KVNDateTime year, const VYKWeeklyEventsManager& manager);
    /// Only years of which there may be badges.
    void SetBadgePageArrowButtonsEnabledForArchive(KVNDateTime year, const VYKWeeklyEventsManager& manager);
    void ShowEmptyYearBadgeScreen() { ShowBadgesContainer(false); }

private:
    using Tiles = std::vector<Ref<VYKEventBadgeTile>>;

    void ShowBadgesContainer(bool hasBadges);
    /// The pool grows when all its tiles are in use.
    VYKEventBadgeTile& TakeTile(Tiles& tiles, std::size_t index, const Template& tileTemplate);

    Ref<SceneObject> badgeScreenEmptyContainer, badgeScreenWithBadgesContainer, badgeScreenTilesContainer;
    Ref<KVNButton> badgePageLeftArrowButton, badgePageRightArrowButton;
    Ref<Label> badgeScreenYearText;
    Ref<ScrollView> badgeScreenScrollRect;
    /// For weeks that the player has seen here before, and for new ones.
    TemplatePtr badgeScreenTile, badgeScreenNewTile;
    Ref<KVNSkribButton> buttonClose;
    /// May be missing.
    Ref<UIRect> topMaskRect, bottomMaskRect;

    Tiles badgeScreenTiles, badgeScreenNewTiles;
};
