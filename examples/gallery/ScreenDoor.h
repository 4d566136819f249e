#pragma once

#include "engine/data/Template.h"
#include "engine/scene/Component.h"

/// Lets a button open another screen, or close the one that it is on, without any code:
///
///     <ScreenDoor screen="screens/gallery/settings/screen.xml"/>
///     <Button onClick="Open"/>
class ScreenDoor : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void Open();
    void Leave();

private:
    TemplatePath screen;
};
