#pragma once

#include "standard/toolbar/VYKToolbarIconSet.h"
#include "standard/ui/VYKStandardUIManager.h"

/// Fills the standard screens with what the toy has to offer.
class SeasonsUIManager : public VYKStandardUIManager
{
public:
    static constexpr VYKToolbarButtonSlot GOALS_SLOT = VYKToolbarButtonSlot::FarLeft;

    static void DeclareFields(FieldList& fields);

    const VYKStandardLazyLoadingDefinitions& lazyLoadingDefinitions() const override { return _lazyLoadingDefinitions; }
    std::string GetMessageBoxAppIcon() const override { return "img_messagebox_happy_king"; }
    void HandleGoalsButtonPressed() override;
    /// The panel stands in for a board, so it makes way for what covers one.
    bool CheckForUIVisibility(int startingIndex) override;
    void DismissPlayMenu() override;

private:
    enum class PlayMenuEntry
    {
        NewDeal,
        Event
    };

    void SetUpHeader() override;
    void SetUpToolbar() override;
    void SetUpPlayMenu() override;
    void ShowEventInPlayMenu();
    void SetupToastSystem() override;
    VYKListViewEntries GetSettingsMenuEntries() override;
    VYKListViewEntries GetStatisticsMenuEntries() override { return {}; }
    void HandleResetStatistics() override {}

    TemplatePath newGoalsToast, goalsProgressToast;
    VYKStandardLazyLoadingDefinitions _lazyLoadingDefinitions;
    VYKToolbarIconSet toolbarIcons;
};
