#pragma once

#include "standard/lists/VYKListViewEntryBase.h"

class Button;
class Label;
class VYKListViewCollapsibleContainer;

/// The title of a section. When it is first filled it takes the rows that follow into a container, which a tap folds.
class VYKListViewEntryViewHeader : public VYKListViewEntryBase
{
public:
    static void DeclareFields(FieldList& fields);

    void Refresh() override;
    /// As a tap would, if that leads there.
    void SetCollapsibleContainerState(bool collapse);

    void DoCreate() override;
    void DoDestroy() override;

private:
    void ToggleCollapsibleContainer();
    void SetContainerState(bool collapse, bool instant);
    void BuildContainer();

    Ref<Label> headerLabel;
    Ref<SceneObject> arrow;
    Ref<Button> button;
    Ref<VYKListViewCollapsibleContainer> collapsibleContainer;
};
