#pragma once

#include "engine/data/Template.h"

class FieldList;

/// Where the files of the standard screens lie. None is read before its screen is needed.
struct VYKStandardLazyLoadingDefinitions
{
    static void DeclareFields(FieldList& fields);

    TemplatePath headerPath, defaultToolbarPath, defaultPlayMenuPath, badgePath, loadingIndicatorPath;
    TemplatePath messageBoxPath, listViewPath, toastSystem, basicToastUi;
    TemplatePath youWinVictoryAnim, resultsScreenPath;
    TemplatePath progressionBarPath, experienceVictoryAnim, levelUpPath;
    TemplatePath genderPickerPath, avatarSelectorPath, hintBannerPath, debugLogViewPath;
};
