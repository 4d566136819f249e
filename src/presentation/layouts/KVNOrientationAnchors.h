#pragma once

#include <optional>

#include "engine/basics/Values.h"
#include "presentation/layouts/KVNOrientationChangeEvent.h"

/// Gives its rectangle other anchors upright than sideways, and on tablets others again if they are wanted.
class KVNOrientationAnchors : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void UpdateOrientationAnchors();
    // For the events of `orientationReference` to call. Nothing happens while the component is off.
    void SetLandscapeOrientation();
    void SetPortraitOrientation();

    void DoEnable() override { UpdateOrientationAnchors(); }

private:
    void SetAnchors(Vector2 min, Vector2 max);
    bool isTablet();

    float landscapeXMaximum = 0, landscapeXMinimum = 0, landscapeYMaximum = 0, landscapeYMinimum = 0;
    float portraitXMaximum = 0, portraitXMinimum = 0, portraitYMaximum = 0, portraitYMinimum = 0;
    bool useTabletLandscapeValues = false;
    float tabletLandscapeXMaximum = 0, tabletLandscapeXMinimum = 0, tabletLandscapeYMaximum = 0,
          tabletLandscapeYMinimum = 0;
    bool useTabletPortraitValues = false;
    float tabletPortraitXMaximum = 0, tabletPortraitXMinimum = 0, tabletPortraitYMaximum = 0,
          tabletPortraitYMinimum = 0;
    std::optional<bool> _isTablet;
    Ref<KVNOrientationChangeEvent> orientationReference;
};
