/*
 * Registers the gallery's screens and passes a change of one switch in the popup to its namesakes.
 */
#include "gallery/GalleryScreens.h"

REGISTER_COMPONENT(GalleryHome);
REGISTER_COMPONENT(GalleryPage);
REGISTER_COMPONENT(GalleryPopup);

void GalleryPopup::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    KVNMultiLayoutPopup::Init(currentLayout, supportedLayouts);
    for (Toggle* toggle : object().GetComponentsInChildren<Toggle>(/*includeInactive*/ true))
        toggle->onValueChanged.AddListener(
            [this, name = toggle->object().name](bool isOn) { SetAllSwitches(name, isOn); });
}

void GalleryPopup::SetAllSwitches(const std::string& name, bool isOn)
{
    // The switch that changed is set again, too. SetIsOn must not report an unchanged value, or
    // the listeners would call each other for ever.
    for (Toggle* toggle : object().GetComponentsInChildren<Toggle>(/*includeInactive*/ true))
        if (toggle->object().name == name)
            toggle->SetIsOn(isOn);
}
