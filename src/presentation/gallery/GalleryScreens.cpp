/*
 * Registers the gallery's screens, keeps a popup's switches of the same name in step, and gives
 * buttons the operations to open a screen through `ScreenGallery` or to close the one they stand
 * on.
 */
#include "presentation/gallery/GalleryScreens.h"

#include "presentation/gallery/ScreenGallery.h"

REGISTER_COMPONENT(GalleryHome);
REGISTER_COMPONENT(GalleryPage);
REGISTER_COMPONENT(GalleryPopup);
REGISTER_COMPONENT(GalleryDoor);

void GalleryPopup::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    KVNMultiLayoutPopup::Init(currentLayout, supportedLayouts);
    // Comes after the variants are made, since only toggles found here get a listener. Inactive
    // ones count too: every variant but the one on show is switched off.
    for (Toggle* toggle : object().GetComponentsInChildren<Toggle>(/*includeInactive*/ true))
        toggle->onValueChanged.AddListener(
            [this, name = toggle->object().name](bool isOn) { SetAllSwitches(name, isOn); });
}

void GalleryPopup::SetAllSwitches(const std::string& name, bool isOn)
{
    for (Toggle* toggle : object().GetComponentsInChildren<Toggle>(/*includeInactive*/ true))
        if (toggle->object().name == name)
            toggle->SetIsOn(isOn);
}

void GalleryDoor::DeclareFields(FieldList& fields)
{
    fields.Add("screen", &GalleryDoor::screen);
    fields.AddOperation("Open", &GalleryDoor::Open);
    fields.AddOperation("Leave", &GalleryDoor::Leave);
}

void GalleryDoor::Open()
{
    ScreenGallery::instance()->Open(screen);
}

void GalleryDoor::Leave()
{
    // Searched for upwards from the button, so the same door works on any view.
    GetComponentInParents<KVNMultiLayoutView<GalleryVariant>>()->Close();
}
