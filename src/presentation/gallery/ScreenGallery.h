#pragma once

#include <map>

#include "presentation/KVNUIManager.h"

/// Shows how screens look and move on every device, without the game: `./play --set
/// firstScene=screens/gallery/gallery.xml`.
///
/// It stands in for the game's own user interface and drives the managers that screens need.
class ScreenGallery : public KVNUIManager
{
public:
    static void DeclareFields(FieldList& fields);

    /// Each screen is made when it is first opened.
    void Open(const TemplatePtr& screen);

    void DoStart() override;
    void DoFrame(float deltaTime) override;

    // There is nothing to tell in a gallery.
    void ShowMessageBox(const KVNMessageBoxConfig&) override {}
    void ShowInternetConnectionRequired(Callback) override {}
    void ShowAdNotAvailableMessage(Callback) override {}
    void ShowNoSkippingAdMessage(Callback) override {}

private:
    std::vector<KVNIManager*> managers() const;

    TemplatePtr home;
    std::map<TemplatePtr, Ref<KVNIPresentableUIView>> openedScreens;
};
