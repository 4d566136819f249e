#pragma once

#include <memory>

#include "engine/interface/Graphic.h"
#include "engine/scene/ComponentClass.h"

class KVNTweenerBase;

/// Draws the eye to a graphic by letting it light up again and again.
class KVNImageFlasher : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// One flash a cycle, brightest after that part of it. While it is flashing, other values change nothing.
    void SetFlashing(bool isFlashing, float fullIntensityValue = 0.9f, float cycleLength = 1.5f,
        float fullIntensityTime = 0.2f, bool blockFrameRateLimiter = true);

    /// What the graphic is painted with meanwhile; each flash takes a copy. One from a file says `"look": "Bright"`.
    std::shared_ptr<const Material> materialWithColorAdd = std::make_shared<Material>(Look::Bright);

    void DoDestroy() override { StopFlashing(); }

private:
    static constexpr const char* COLOR_ADD_PROPERTY_NAME = "_ColorAdd";

    /// Null, and logged, when something is missing.
    std::shared_ptr<Material> MakeFlashingMaterial();
    void StartBreathing(float cycleLength, bool blockFrameRateLimiter);
    void StopFlashing();

    /// The object's own when data names none.
    Ref<Graphic> graphic;
    /// What is added to the graphic's own colours.
    Color flashStartingColor = Color::clear;
    Color flashFullIntensityColor{1, 1, 1, 0};
    /// It breathes meanwhile: by so much of its size it grows, once a cycle.
    float swelling = 0;
    std::shared_ptr<KVNTweenerBase> flashTweener, breath;
};
