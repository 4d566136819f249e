/*
 * Tweeners that lead a colour or an alpha from one value to another. KVNColorTweener touches no
 * target and just keeps the mixed colour for its owner to read. The others leave the work to
 * KVNTargetTweener, which computes the value, tells onTween and then calls the kind's Write. That
 * base skips Write when the target is gone, so the overrides here can use their reference without
 * asking.
 */
#pragma once

#include <string>

#include "engine/interface/CanvasGroup.h"
#include "engine/interface/Graphic.h"
#include "engine/text/Label.h"
#include "engine/world/Mesh.h"
#include "engine/world/SpriteRenderer.h"
#include "presentation/tweens/KVNTargetTweener.h"

// What fades and tints. Here easings never swing past the ends.

/// A colour for whoever reads it.
class KVNColorTweener : public KVNTweenerBase
{
public:
    // Each call makes a new tweener, so no state carries over from an earlier one.
    static std::shared_ptr<KVNColorTweener> GetPooledTween(Color from, Color to, TweenSettings settings = {})
    {
        return std::make_shared<KVNColorTweener>(from, to, std::move(settings));
    }
    // The value starts at from, so a reader gets a sensible colour even before the first step.
    KVNColorTweener(Color from, Color to, TweenSettings settings = {})
        : KVNTweenerBase(std::move(settings)), from(from), to(to), _value(from)
    {
    }

    // Both ends are read again at each step, so changing them on the way bends the rest of the
    // tween.
    Color from, to;
    Color value() const { return _value; }

private:
    void PerformTween(float factor, bool /*isFinished*/) override
    {
        // An easing that swings to 1.1 is held at 1, which keeps the channels between those of the
        // two ends.
        _value = Mix(from, to, glm::clamp(factor, 0.0f, 1.0f));
    }

    Color _value;
};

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

class KVNTextColorTweener : public KVNTargetTweener<KVNTextColorTweener, Label, Color>
{
public:
    using KVNTargetTweener::KVNTargetTweener;

private:
    void Write(Label& target, const Color& color) override { target.SetColor(color); }
};

class KVNSpriteRendererColorTweener : public KVNTargetTweener<KVNSpriteRendererColorTweener, SpriteRenderer, Color>
{
public:
    using KVNTargetTweener::KVNTargetTweener;

private:
    void Write(SpriteRenderer& target, const Color& color) override { target.color = color; }
};

/// One colour for all corners of a mesh.
class KVNVertexColorTweener : public KVNTargetTweener<KVNVertexColorTweener, Mesh, Color>
{
public:
    using KVNTargetTweener::KVNTargetTweener;

private:
    // Sets the size as well as the colours: a mesh without colours, or whose vertex count has
    // changed, gets exactly one for each vertex.
    void Write(Mesh& target, const Color& color) override { target.colors.assign(target.vertices.size(), color); }
};

class KVNMaterialColorTweener : public KVNTargetTweener<KVNMaterialColorTweener, Material, Color>
{
public:
    using KVNTargetTweener::KVNTargetTweener;

private:
    void Write(Material& target, const Color& color) override { target.color = color; }
};

/// A colour of a material, by its name there.
class KVNMaterialColorNamedTweener : public KVNTargetTweener<KVNMaterialColorNamedTweener, Material, Color>
{
public:
    using KVNTargetTweener::KVNTargetTweener;

    // Looked up anew at each write, so it can be set after the tweener has been made.
    std::string colorName = "_Color";

private:
    void Write(Material& target, const Color& color) override
    {
        // A material without that name is left as it is, and the tween still runs to its end.
        if (Color* property = target.FindColor(colorName))
            *property = color;
    }
};
