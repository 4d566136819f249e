#pragma once

#include <string>

class FieldList;

/// Where the files of the standard screens lie. None is read before its screen is needed.
struct VYKStandardLazyLoadingDefinitions
{
    static void DeclareFields(FieldList& fields);

    std::string headerPath, defaultToolbarPath, defaultPlayMenuPath, badgePath;
    std::string messageBoxPath, listViewPath, toastSystem, basicToastUi;
    std::string youWinVictoryAnim, resultsScreenPath;
    std::string progressionBarPath, experienceVictoryAnim, levelUpPath;
};
