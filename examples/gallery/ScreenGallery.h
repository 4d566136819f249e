#pragma once

#include "engine/data/Template.h"
#include "engine/scene/Component.h"

/// Shows how screens look and move on every device, without the game: the scene "scenes/gallery.xml".
class ScreenGallery : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void DoStart() override;

private:
    void ShowHome();

    TemplatePtr home;
};
