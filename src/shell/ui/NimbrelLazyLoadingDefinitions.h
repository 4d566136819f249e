#pragma once

#include "standard/ui/VYKStandardLazyLoadingDefinitions.h"

/// Where the files of this game's own screens lie.
struct NimbrelLazyLoadingDefinitions : VYKStandardLazyLoadingDefinitions
{
    static void DeclareFields(FieldList& fields);

    TemplatePath howToPlayFtuePath;
    TemplatePath catCustomizationPath, catSkinSelectionPath, FTUESkinSelectionPopupPath;
    TemplatePath dcCalendarPath, dcFtuePath, dcVictoryPath, dcTrophyRoomPath;
    TemplatePath crossPromoTrayPath, resultsScreenCrossPromoTrayPath;
};
