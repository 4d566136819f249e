#pragma once

#include <functional>
#include <vector>

#include "engine/data/Template.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"
#include "standard/playmenu/VYKPlayButtonConfig.h"

class VYKPlayMenuElementsButton : public KVNSkribButton
{
public:
    /// Its object is named after its text: "VYK_REPLAY".
    void LoadConfig(const VYKPlayButtonConfig& config);
};

/// One variant of the play menu. It makes a button for each entry, and keeps those that it needs no longer.
class VYKPlayMenuElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    void ConfigureWithButtons(const std::vector<VYKPlayButtonConfig>& configs);
    void SetCancelButtonCallback(std::function<void()> action) { cancelButton->SetClickAction(std::move(action)); }

private:
    /// The first entry is what most players want, and stands out.
    TemplatePtr firstButtonTemplate, buttonTemplate;
    Ref<SceneObject> playMenuButtonParent;
    Ref<KVNSkribButton> cancelButton;

    std::vector<Ref<VYKPlayMenuElementsButton>> allButtons;
};
