#pragma once

#include "standard/toolbar/VYKToolbarIconSet.h"
#include "standard/ui/VYKStandardUIManager.h"

/// Fills the standard screens with what the toy has to offer.
class SeasonsUIManager : public VYKStandardUIManager
{
public:
    static void DeclareFields(FieldList& fields);

    const VYKStandardLazyLoadingDefinitions& lazyLoadingDefinitions() const override { return _lazyLoadingDefinitions; }
    std::string GetMessageBoxAppIcon() const override { return "img_messagebox_happy_king"; }
    void DismissPlayMenu() override;

private:
    void SetUpToolbar() override;
    void SetUpPlayMenu() override;
    VYKListViewEntries GetSettingsMenuEntries() override { return {}; }
    VYKListViewEntries GetStatisticsMenuEntries() override { return {}; }
    void HandleResetStatistics() override {}

    VYKStandardLazyLoadingDefinitions _lazyLoadingDefinitions;
    VYKToolbarIconSet toolbarIcons;
};
