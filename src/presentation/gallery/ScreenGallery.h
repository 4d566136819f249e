#pragma once

#include <map>

#include "core/app/KVNSingletonBehaviour.h"
#include "engine/data/Template.h"
#include "presentation/screens/KVNIPresentableUIView.h"

/// Shows how screens look and move on every device, without the game: the scene "scenes/gallery.xml".
class ScreenGallery : public KVNSingletonBehaviour<ScreenGallery>
{
public:
    static void DeclareFields(FieldList& fields);

    /// A screen is made when it is opened for the first time.
    void Open(const TemplatePtr& screen);

    void DoStart() override;

private:
    void ShowHome();

    TemplatePtr home;
    std::map<TemplatePtr, Ref<KVNIPresentableUIView>> openedScreens;
};
