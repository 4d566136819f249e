#include "presentation/layouts/KVNOrientationChangeEvent.h"

#include "engine/Engine.h"

REGISTER_COMPONENT(KVNOrientationChangeEvent);

void KVNOrientationChangeEvent::DeclareFields(FieldList& fields)
{
    fields.Add("changedToLandscape", &KVNOrientationChangeEvent::changedToLandscape);
    fields.Add("changedToPortrait", &KVNOrientationChangeEvent::changedToPortrait);
}

ScreenOrientation KVNOrientationChangeEvent::currentScreenOrientation() const
{
    return viewWidth() < viewHeight() ? ScreenOrientation::Portrait : ScreenOrientation::LandscapeLeft;
}

int KVNOrientationChangeEvent::viewWidth() const
{
    return Engine::instance().screen().width();
}

int KVNOrientationChangeEvent::viewHeight() const
{
    return Engine::instance().screen().height();
}

void KVNOrientationChangeEvent::DoRectChanged()
{
    const ScreenOrientation orientation = currentScreenOrientation();
    if (std::exchange(toldOrientation, orientation) == orientation && viewWidth() != viewHeight())
        return;
    (orientation == ScreenOrientation::Portrait ? changedToPortrait : changedToLandscape).Trigger();
}
