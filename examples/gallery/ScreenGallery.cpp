/*
 * Waits until the app manager reports its first update as finished, then instantiates the required
 * home template as a GalleryHome and keeps it among the UI manager's persistent views.
 */
#include "gallery/ScreenGallery.h"

#include "core/app/KVNAppManager.h"
#include "engine/data/Fields.h"
#include "gallery/GalleryScreens.h"

REGISTER_COMPONENT(ScreenGallery);

void ScreenGallery::DeclareFields(FieldList& fields)
{
    fields.Need("home", &ScreenGallery::home);
}

void ScreenGallery::DoStart()
{
    KVNAppManager::instance()->onFirstUpdateFinished.Subscribe(this, &ScreenGallery::ShowHome);
}

void ScreenGallery::ShowHome()
{
    KVNUIManager& manager = *KVNUIManager::instance();
    manager.persistentViews.push_back(&manager.InstantiateMultiLayoutUI<GalleryHome>(*home));
}
