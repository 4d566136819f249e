/*
 * Reads from data where the templates of the game's screens lie. Some paths have a field of their
 * own; the rest stand in a list of names and paths that Screen searches.
 */
#include "shell/ui/NimbrelLazyLoadingDefinitions.h"

#include <algorithm>

#include "engine/data/Fields.h"

void NimbrelLazyLoadingDefinitions::DeclareFields(FieldList& fields)
{
    VYKStandardLazyLoadingDefinitions::DeclareFields(fields);
    using Self = NimbrelLazyLoadingDefinitions;
    fields.Add("howToPlayFtuePath", &Self::howToPlayFtuePath);
    fields.Add("catCustomizationPath", &Self::catCustomizationPath);
    fields.Add("catSkinSelectionPath", &Self::catSkinSelectionPath);
    fields.Add("FTUESkinSelectionPopupPath", &Self::FTUESkinSelectionPopupPath);
    fields.Add("dcCalendarPath", &Self::dcCalendarPath);
    fields.Add("dcFtuePath", &Self::dcFtuePath);
    fields.Add("dcVictoryPath", &Self::dcVictoryPath);
    fields.Add("dcTrophyRoomPath", &Self::dcTrophyRoomPath);
    fields.Add("crossPromoTrayPath", &Self::crossPromoTrayPath);
    fields.Add("screens", &Self::screens);
}

void NimbrelLazyLoadingDefinitions::NamedScreen::DeclareFields(FieldList& fields)
{
    fields.Need("name", &NamedScreen::name);
    fields.Need("path", &NamedScreen::path);
}

// The search goes from the front and needs the exact name, so the first of two equal names wins.
// The result refers into the list and is valid only as long as the list is unchanged.
const TemplatePath& NimbrelLazyLoadingDefinitions::Screen(std::string_view name) const
{
    const auto found = std::ranges::find(screens, name, &NamedScreen::name);
    if (found == screens.end())
        throw std::out_of_range("The catalogue has no screen \"" + std::string(name) + "\"");
    return found->path;
}
