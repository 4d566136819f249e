/*
 * Runs the gallery: it starts and updates the managers, puts up the home and shows further screens
 * on request. Opened screens stay in a map under their template, so opening one again shows the
 * same instance.
 */
#include "presentation/gallery/ScreenGallery.h"

#include "core/KVNAppScreenManager.h"
#include "engine/Engine.h"
#include "engine/Fields.h"
#include "presentation/KVNTimerManager.h"
#include "presentation/KVNTweenManager.h"
#include "presentation/gallery/GalleryScreens.h"

REGISTER_COMPONENT(ScreenGallery);

void ScreenGallery::DeclareFields(FieldList& fields)
{
    KVNUIManager::DeclareFields(fields);
    fields.Add("home", &ScreenGallery::home);
}

std::vector<KVNIManager*> ScreenGallery::managers() const
{
    // Both loops follow this order, so the UI manager is updated last, after timers, screen and
    // tweens.
    return {KVNTimerManager::instance().get(), KVNAppScreenManager::instance().get(), KVNTweenManager::instance().get(),
        KVNUIManager::instance().get()};
}

void ScreenGallery::DoStart()
{
    for (KVNIManager* manager : managers())
        manager->DoFirstUpdate();
    persistentViews.push_back(&InstantiateMultiLayoutUI<GalleryHome>(*home));
}

void ScreenGallery::DoFrame(float deltaTime)
{
    for (KVNIManager* manager : managers())
        manager->DoUpdate({deltaTime, deltaTime});
    // Tried from left to right: while a view moves, the key is dropped without asking the views,
    // and the app leaves only when they made no use of it.
    if (Engine::instance().input().wentBackKeyUp() && !IsViewAnimating() && !OnAndroidBackButtonPressed())
        Engine::instance().application().GoToBackground();
}

void ScreenGallery::Open(const TemplatePtr& screen)
{
    // A new template gets an empty entry here; as `view` is a reference, filling it fills the map.
    Ref<KVNIPresentableUIView>& view = openedScreens[screen];
    if (!view)
        view = InstantiateMultiLayoutUI<GalleryPage>(*screen);
    ShowView(*view);
}
