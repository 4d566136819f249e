#include "shell/ui/NimbrelUIManager.h"

#include "engine/data/Fields.h"

REGISTER_COMPONENT(NimbrelUIManager);

void NimbrelUIManager::DeclareFields(FieldList& fields)
{
    VYKStandardUIManager::DeclareFields(fields);
    fields.Add("lazyLoadingDefinitions", &NimbrelUIManager::_lazyLoadingDefinitions);
    fields.Add("headerHeightUpright", &NimbrelUIManager::headerHeightUpright);
    fields.Add("headerHeightSideways", &NimbrelUIManager::headerHeightSideways);
    fields.Add("toolbarSize", &NimbrelUIManager::toolbarSize);
}

Ref<NimbrelUIManager> NimbrelUIManager::gameInstance()
{
    return dynamic_cast<NimbrelUIManager*>(instance().get());
}
