#include "shell/ui/NimbrelLazyLoadingDefinitions.h"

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
    fields.Add("resultsScreenCrossPromoTrayPath", &Self::resultsScreenCrossPromoTrayPath);
}
