#pragma once

#include "shell/ui/VYKStandardLazyLoadingDefinitions.h"

/// Where the files of this game's own screens lie.
struct NimbrelLazyLoadingDefinitions : VYKStandardLazyLoadingDefinitions
{
    static void DeclareFields(FieldList& fields);

    std::string howToPlayFtuePath;
    std::string catCustomizationPath, catSkinSelectionPath, FTUESkinSelectionPopupPath;
};
