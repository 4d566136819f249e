/*
 * Compares the view's width with its height when the rectangle changes, and triggers one of two
 * events if the outcome differs from the one told last.
 */
#include "presentation/layouts/KVNOrientationChangeEvent.h"

#include "engine/Engine.h"

REGISTER_COMPONENT(KVNOrientationChangeEvent);

void KVNOrientationChangeEvent::DeclareFields(FieldList& fields)
{
    fields.Add("mainCamera", &KVNOrientationChangeEvent::mainCamera);
    fields.Add("changedToLandscape", &KVNOrientationChangeEvent::changedToLandscape);
    fields.Add("changedToPortrait", &KVNOrientationChangeEvent::changedToPortrait);
}

ScreenOrientation KVNOrientationChangeEvent::currentScreenOrientation() const
{
    return viewWidth() < viewHeight() ? ScreenOrientation::Portrait : ScreenOrientation::LandscapeLeft;
}

int KVNOrientationChangeEvent::viewWidth() const
{
    return camera() ? camera()->pixelWidth() : Engine::instance().screen().width();
}

int KVNOrientationChangeEvent::viewHeight() const
{
    return camera() ? camera()->pixelHeight() : Engine::instance().screen().height();
}

void KVNOrientationChangeEvent::DoRectChanged()
{
    const ScreenOrientation orientation = currentScreenOrientation();
    // The start value `Auto` equals neither outcome, so the first call triggers. A square view
    // passes at each call and triggers landscape again. The new value is stored before the event,
    // so a listener that causes another call meets it.
    if (std::exchange(toldOrientation, orientation) == orientation && viewWidth() != viewHeight())
        return;
    (orientation == ScreenOrientation::Portrait ? changedToPortrait : changedToLandscape).Trigger();
}
