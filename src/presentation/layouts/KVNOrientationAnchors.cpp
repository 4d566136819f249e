/*
 * Switches a rectangle between anchors for portrait and for landscape, with sets of their own for
 * tablets where the flags ask for them. Enabling the component chooses by the orientation
 * reference; later changes come through the two operations, which events can call by name. All of
 * these end in `SetAnchors`, which alone touches the rectangle.
 */
#include "presentation/layouts/KVNOrientationAnchors.h"

#include "core/phone/KVNScreenMetrics.h"
#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"

REGISTER_COMPONENT(KVNOrientationAnchors);

void KVNOrientationAnchors::DeclareFields(FieldList& fields)
{
    using Self = KVNOrientationAnchors;
    fields.Add("landscapeXMaximum", &Self::landscapeXMaximum);
    fields.Add("landscapeXMinimum", &Self::landscapeXMinimum);
    fields.Add("landscapeYMaximum", &Self::landscapeYMaximum);
    fields.Add("landscapeYMinimum", &Self::landscapeYMinimum);
    fields.Add("portraitXMaximum", &Self::portraitXMaximum);
    fields.Add("portraitXMinimum", &Self::portraitXMinimum);
    fields.Add("portraitYMaximum", &Self::portraitYMaximum);
    fields.Add("portraitYMinimum", &Self::portraitYMinimum);
    fields.Add("useTabletLandscapeValues", &Self::useTabletLandscapeValues);
    fields.Add("tabletLandscapeXMaximum", &Self::tabletLandscapeXMaximum);
    fields.Add("tabletLandscapeXMinimum", &Self::tabletLandscapeXMinimum);
    fields.Add("tabletLandscapeYMaximum", &Self::tabletLandscapeYMaximum);
    fields.Add("tabletLandscapeYMinimum", &Self::tabletLandscapeYMinimum);
    fields.Add("useTabletPortraitValues", &Self::useTabletPortraitValues);
    fields.Add("tabletPortraitXMaximum", &Self::tabletPortraitXMaximum);
    fields.Add("tabletPortraitXMinimum", &Self::tabletPortraitXMinimum);
    fields.Add("tabletPortraitYMaximum", &Self::tabletPortraitYMaximum);
    fields.Add("tabletPortraitYMinimum", &Self::tabletPortraitYMinimum);
    fields.Need("orientationReference", &Self::orientationReference);
    fields.AddOperation("SetLandscapeOrientation", &Self::SetLandscapeOrientation);
    fields.AddOperation("SetPortraitOrientation", &Self::SetPortraitOrientation);
}

void KVNOrientationAnchors::UpdateOrientationAnchors()
{
    // Landscape is the fallback: it is taken without a reference and for every orientation other
    // than exactly `Portrait`.
    if (orientationReference && orientationReference->currentScreenOrientation() == ScreenOrientation::Portrait)
        SetPortraitOrientation();
    else
        SetLandscapeOrientation();
}

// The flag is tested first, so the kind of device is looked up only where tablet values are
// wanted. The tablet set replaces all four values together; one left at 0 is used as 0 and doesn't
// fall back to the common one.
void KVNOrientationAnchors::SetLandscapeOrientation()
{
    if (useTabletLandscapeValues && isTablet())
        SetAnchors(
            {tabletLandscapeXMinimum, tabletLandscapeYMinimum}, {tabletLandscapeXMaximum, tabletLandscapeYMaximum});
    else
        SetAnchors({landscapeXMinimum, landscapeYMinimum}, {landscapeXMaximum, landscapeYMaximum});
}

// Has a flag separate from landscape's, so a tablet can have its own anchors sideways and still
// share the phone's upright.
void KVNOrientationAnchors::SetPortraitOrientation()
{
    if (useTabletPortraitValues && isTablet())
        SetAnchors({tabletPortraitXMinimum, tabletPortraitYMinimum}, {tabletPortraitXMaximum, tabletPortraitYMaximum});
    else
        SetAnchors({portraitXMinimum, portraitYMinimum}, {portraitXMaximum, portraitYMaximum});
}

void KVNOrientationAnchors::SetAnchors(Vector2 min, Vector2 max)
{
    // A call that comes while the component isn't running is dropped and not remembered. Nothing
    // is lost by that, since `DoEnable` chooses the anchors afresh from the current orientation.
    if (isRunning())
        rect().SetAnchors(min, max);
}

/// A device doesn't become another one.
bool KVNOrientationAnchors::isTablet()
{
    // Tests whether an answer is stored, not what it is, so a stored false also spares asking
    // again.
    if (!_isTablet)
        _isTablet = IsDeviceTablet();
    return *_isTablet;
}
