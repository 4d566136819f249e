#pragma once

#include <string>

#include "engine/interface/CanvasGroup.h"
#include "engine/interface/Graphic.h"
#include "engine/world/Mesh.h"
#include "presentation/tweens/KVNTargetTweener.h"

// What fades and tints.

/// Fades a whole tree of the interface.
class KVNCanvasGroupAlphaTweener : public KVNTargetTweener<KVNCanvasGroupAlphaTweener, CanvasGroup, float>
{
public:
    using KVNTargetTweener::KVNTargetTweener;

private:
    void Write(CanvasGroup& target, const float& alpha) override { target.SetAlpha(alpha); }
};

class KVNUIGraphicColorTweener : public KVNTargetTweener<KVNUIGraphicColorTweener, Graphic, Color>
{
public:
    using KVNTargetTweener::KVNTargetTweener;

private:
    void Write(Graphic& target, const Color& color) override { target.SetColor(color); }
};

/// One colour for all corners of a mesh.
class KVNVertexColorTweener : public KVNTargetTweener<KVNVertexColorTweener, Mesh, Color>
{
public:
    using KVNTargetTweener::KVNTargetTweener;

private:
    void Write(Mesh& target, const Color& color) override { target.colors.assign(target.vertices.size(), color); }
};

/// A colour of a material, by its name there.
class KVNMaterialColorNamedTweener : public KVNTargetTweener<KVNMaterialColorNamedTweener, Material, Color>
{
public:
    using KVNTargetTweener::KVNTargetTweener;

    std::string colorName = "_Color";

private:
    void Write(Material& target, const Color& color) override
    {
        if (Color* property = target.FindColor(colorName))
            *property = color;
    }
};
