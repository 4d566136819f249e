#pragma once

#include <vector>

#include "standard/ui/VYKStandardLazyLoadingDefinitions.h"

/// Where the files of this game's own screens lie.
struct NimbrelLazyLoadingDefinitions : VYKStandardLazyLoadingDefinitions
{
    static void DeclareFields(FieldList& fields);

    /// One of the screens that have no field here, by its name in the file. Throws when there is none.
    const TemplatePath& Screen(std::string_view name) const;

    TemplatePath howToPlayFtuePath;
    TemplatePath catCustomizationPath, catSkinSelectionPath, FTUESkinSelectionPopupPath;
    TemplatePath dcCalendarPath, dcFtuePath, dcVictoryPath, dcTrophyRoomPath;
    TemplatePath crossPromoTrayPath;

private:
    struct NamedScreen
    {
        static void DeclareFields(FieldList& fields);

        std::string name;
        TemplatePath path;
    };
    std::vector<NamedScreen> screens;
};
