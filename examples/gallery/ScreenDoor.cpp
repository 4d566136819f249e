/*
 * Gives a scene's controls two operations: one shows the shared view for the path in the field,
 * the other closes the nearest closable view among the component's parents, if there is one.
 */
#include "gallery/ScreenDoor.h"

#include "presentation/layouts/KVNMultiLayoutView.h"

REGISTER_COMPONENT(ScreenDoor);

void ScreenDoor::DeclareFields(FieldList& fields)
{
    fields.Add("screen", &ScreenDoor::screen);
    fields.AddOperation("Open", &ScreenDoor::Open);
    fields.AddOperation("Leave", &ScreenDoor::Leave);
}

void ScreenDoor::Open()
{
    KVNUIManager& ui = *KVNUIManager::instance();
    ui.ShowView(ui.GetSharedScreen(screen));
}

void ScreenDoor::Leave()
{
    if (auto* view = GetComponentInParents<KVNIClosableView>())
        view->Close();
}
