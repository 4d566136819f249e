/*
 * Ties each path to the field name under which it is read; no screen is loaded here.
 * VYKStandardUIManager builds the toolbar and header only if their paths are given, and loads the
 * indicator's file when the first wait begins.
 */
#include "standard/ui/VYKStandardLazyLoadingDefinitions.h"

#include "engine/data/Fields.h"

void VYKStandardLazyLoadingDefinitions::DeclareFields(FieldList& fields)
{
    using Self = VYKStandardLazyLoadingDefinitions;
    // The text is the key in the data, apart from the member's name: renaming the member alone
    // changes nothing there, while changing the text needs the data to follow.
    fields.Add("headerPath", &Self::headerPath);
    fields.Add("defaultToolbarPath", &Self::defaultToolbarPath);
    fields.Add("defaultPlayMenuPath", &Self::defaultPlayMenuPath);
    fields.Add("badgePath", &Self::badgePath);
    fields.Add("loadingIndicatorPath", &Self::loadingIndicatorPath);
    fields.Add("messageBoxPath", &Self::messageBoxPath);
    fields.Add("listViewPath", &Self::listViewPath);
    // This and the other entries without "Path" in their names are paths as well.
    fields.Add("toastSystem", &Self::toastSystem);
    fields.Add("basicToastUi", &Self::basicToastUi);
    fields.Add("youWinVictoryAnim", &Self::youWinVictoryAnim);
    fields.Add("resultsScreenPath", &Self::resultsScreenPath);
    fields.Add("progressionBarPath", &Self::progressionBarPath);
    fields.Add("experienceVictoryAnim", &Self::experienceVictoryAnim);
    fields.Add("levelUpPath", &Self::levelUpPath);
    fields.Add("genderPickerPath", &Self::genderPickerPath);
    fields.Add("avatarSelectorPath", &Self::avatarSelectorPath);
    fields.Add("hintBannerPath", &Self::hintBannerPath);
    fields.Add("debugLogViewPath", &Self::debugLogViewPath);
}
