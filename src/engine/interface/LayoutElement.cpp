/*
 * Stores wishes for an object's size and reports changes to the layout. A changed size marks the
 * rectangle, while a change in whether the object takes part goes to the parent's group, which
 * must list its children anew.
 */
#include "engine/interface/LayoutElement.h"

#include "engine/data/Fields.h"
#include "engine/interface/LayoutGroup.h"

REGISTER_COMPONENT(LayoutElement);

void LayoutElement::DeclareFields(FieldList& fields)
{
    fields.Add("minWidth", &LayoutElement::_minWidth);
    fields.Add("minHeight", &LayoutElement::_minHeight);
    fields.Add("preferredWidth", &LayoutElement::_preferredWidth);
    fields.Add("preferredHeight", &LayoutElement::_preferredHeight);
    fields.Add("flexibleWidth", &LayoutElement::_flexibleWidth);
    fields.Add("flexibleHeight", &LayoutElement::_flexibleHeight);
    fields.Add("ignoresLayout", &LayoutElement::_ignoresLayout);
}

LayoutSize LayoutElement::MeasureAlong(int axis)
{
    if (axis == 0)
        return {_minWidth, _preferredWidth, _flexibleWidth};
    return {_minHeight, _preferredHeight, _flexibleHeight};
}

void LayoutElement::Set(float& field, float value)
{
    // Setting the same value again costs no new layout.
    if (field == value)
        return;
    field = value;
    rect().MarkLayoutChanged();
}

void LayoutElement::SetIgnoresLayout(bool ignoresLayout)
{
    if (_ignoresLayout == ignoresLayout)
        return;
    _ignoresLayout = ignoresLayout;
    LayoutGroup::OnChildrenChanged(object().parent());
}

void LayoutElement::DoEnable()
{
    // The group heeds `ignoresLayout` only while this component is enabled, so switching it on or
    // off can add the object to the group's list or take it out. A parent that is null or has no
    // running group is passed over.
    LayoutGroup::OnChildrenChanged(object().parent());
}

void LayoutElement::DoDisable()
{
    LayoutGroup::OnChildrenChanged(object().parent());
}
