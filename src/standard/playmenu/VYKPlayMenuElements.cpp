#include "standard/playmenu/VYKPlayMenuElements.h"

#include "content/texts/LocStringExtentions.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(VYKPlayMenuElementsButton);
REGISTER_COMPONENT(VYKPlayMenuElements);

void VYKPlayMenuElementsButton::LoadConfig(const VYKPlayButtonConfig& config)
{
    object().name = GetKeyName(config.labelLocKey);
    label->SetText(config.labelLocKey);
    SetClickAction(config.clickAction);
}

void VYKPlayMenuElements::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("firstButtonTemplate", &VYKPlayMenuElements::firstButtonTemplate);
    fields.Need("buttonTemplate", &VYKPlayMenuElements::buttonTemplate);
    fields.Need("playMenuButtonParent", &VYKPlayMenuElements::playMenuButtonParent);
    fields.Need("cancelButton", &VYKPlayMenuElements::cancelButton);
}

void VYKPlayMenuElements::ConfigureWithButtons(const std::vector<VYKPlayButtonConfig>& configs)
{
    while (allButtons.size() < configs.size())
    {
        const Template& look = allButtons.empty() ? *firstButtonTemplate : *buttonTemplate;
        allButtons.push_back(look.Instantiate(*playMenuButtonParent).Need<VYKPlayMenuElementsButton>());
    }
    for (std::size_t index = 0; index < allButtons.size(); ++index)
    {
        const bool isUsed = index < configs.size();
        allButtons[index]->object().SetActive(isUsed);
        if (isUsed)
            allButtons[index]->LoadConfig(configs[index]);
    }
}
