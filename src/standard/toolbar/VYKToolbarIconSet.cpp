/*
 * Reads five icons from named fields and picks one by slot. The answer is a reference into the set
 * itself, so it mustn't be kept longer than the set.
 */
#include "standard/toolbar/VYKToolbarIconSet.h"

#include "engine/data/Fields.h"

void VYKToolbarIconSet::DeclareFields(FieldList& fields)
{
    fields.Add("farLeftButtonIcon", &VYKToolbarIconSet::farLeftButtonIcon);
    fields.Add("midLeftButtonIcon", &VYKToolbarIconSet::midLeftButtonIcon);
    fields.Add("centerButtonIcon", &VYKToolbarIconSet::centerButtonIcon);
    fields.Add("midRightButtonIcon", &VYKToolbarIconSet::midRightButtonIcon);
    fields.Add("farRightButtonIcon", &VYKToolbarIconSet::farRightButtonIcon);
}

const SpritePtr& VYKToolbarIconSet::GetIconForSlot(VYKToolbarButtonSlot slot) const
{
    switch (slot)
    {
    case VYKToolbarButtonSlot::FarLeft:
        return farLeftButtonIcon;
    case VYKToolbarButtonSlot::MidLeft:
        return midLeftButtonIcon;
    case VYKToolbarButtonSlot::MidRight:
        return midRightButtonIcon;
    case VYKToolbarButtonSlot::FarRight:
        return farRightButtonIcon;
    // The same fallback as in VYKToolbarElements::GetToolbarButton, so for an unknown slot picture
    // and button still belong together.
    default:
        return centerButtonIcon;
    }
}
