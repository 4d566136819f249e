/*
 * Writes and colours the texts of a victory banner and switches its decorations. The header and
 * subheader setters each gather their three labels and go through SetText, which picks the
 * materials by colour and has SetTextFontIfNeeded style each label before its text is written. The
 * decorations are switched together, on for full animations and off for reduced ones.
 */
#include "standard/victory/VYKVictoryAnimation.h"

REGISTER_COMPONENT(VYKVictoryAnimation);

void VYKVictoryAnimation::FontMaterial::DeclareFields(FieldList& fields)
{
    fields.Add("color", &FontMaterial::color);
    fields.Add("outlineColor", &FontMaterial::outlineColor);
}

// _victoryAnimation, declared with Need, is used below without a check. The labels and effects,
// declared with Add, are tested for null before use.
void VYKVictoryAnimation::DeclareFields(FieldList& fields)
{
    fields.Need("victoryAnimationClip", &VYKVictoryAnimation::_victoryAnimationClip);
    fields.Need("victoryAnimation", &VYKVictoryAnimation::_victoryAnimation);
    fields.Add("iconAnimation", &VYKVictoryAnimation::_iconAnimation);
    fields.Add("shouldOverrideFontMaterialAndSize", &VYKVictoryAnimation::shouldOverrideFontMaterialAndSize);
    fields.Add("goldenMaterial", &VYKVictoryAnimation::goldenMaterial);
    fields.Add("goldenBackMaterial", &VYKVictoryAnimation::goldenBackMaterial);
    fields.Add("blueMaterial", &VYKVictoryAnimation::blueMaterial);
    fields.Add("blueBackMaterial", &VYKVictoryAnimation::blueBackMaterial);
    fields.Add("headerLabel", &VYKVictoryAnimation::headerLabel);
    fields.Add("headerShadowLabel", &VYKVictoryAnimation::headerShadowLabel);
    fields.Add("headerBackLabel", &VYKVictoryAnimation::headerBackLabel);
    fields.Add("subheaderLabel", &VYKVictoryAnimation::subheaderLabel);
    fields.Add("subheaderShadowLabel", &VYKVictoryAnimation::subheaderShadowLabel);
    fields.Add("subheaderBackLabel", &VYKVictoryAnimation::subheaderBackLabel);
    fields.Add("particleParent", &VYKVictoryAnimation::particleParent);
    fields.Add("shineCircle", &VYKVictoryAnimation::shineCircle);
    fields.Add("vignette", &VYKVictoryAnimation::vignette);
    fields.Add("quadStars", &VYKVictoryAnimation::quadStars);
}

void VYKVictoryAnimation::SetHeaderText(const Phrase& text, VictoryColor color, float maxFontSize, float minFontSize)
{
    // The order must be that of Layers: front, back, shadow. All three have the same type, so a
    // swap would compile and merely give the wrong layer the wrong colours.
    SetText({headerLabel, headerBackLabel, headerShadowLabel}, text, color, maxFontSize, minFontSize);
}

void VYKVictoryAnimation::SetSubheaderText(const Phrase& text, VictoryColor color, float maxFontSize, float minFontSize)
{
    SetText({subheaderLabel, subheaderBackLabel, subheaderShadowLabel}, text, color, maxFontSize, minFontSize);
}

void VYKVictoryAnimation::SetText(
    const Layers& layers, const Phrase& text, VictoryColor color, float maxFontSize, float minFontSize)
{
    const auto write = [&](const Ref<Label>& label, const FontMaterial* material)
    {
        // A banner may do without some of the layers; a missing one is skipped and the others are
        // still written.
        if (!label)
            return;
        SetTextFontIfNeeded(*label, maxFontSize, minFontSize, material);
        label->SetText(text);
    };
    const bool isGolden = color == VictoryColor::Golden;
    write(layers.front, isGolden ? &goldenMaterial : &blueMaterial);
    write(layers.back, isGolden ? &goldenBackMaterial : &blueBackMaterial);
    // The shadow gets no material, so it takes on the sizes but keeps its own colours.
    write(layers.shadow, nullptr);
}

void VYKVictoryAnimation::SetTextFontIfNeeded(
    Label& label, float maxFontSize, float minFontSize, const FontMaterial* material) const
{
    // A banner that brings its own look switches the override off; its labels then receive the
    // text and nothing else.
    if (!shouldOverrideFontMaterialAndSize)
        return;
    label.size = maxFontSize;
    label.minSize = minFontSize;
    // Comes after the sizes on purpose. With sizes 90 and 40, all three layers get size 90 and
    // minSize 40, but only front and back go on to the colours.
    if (!material)
        return;
    label.SetColor(material->color);
    label.outlineColor = material->outlineColor;
}

void VYKVictoryAnimation::ShowForReducedAnimations()
{
    SetEffectsActive(false);
    // An earlier win has left it in the clip's last pose, in which it is gone.
    _victoryAnimation->Sample(nullptr, 0);
}

void VYKVictoryAnimation::SetEffectsActive(bool active)
{
    // A copy, so that the three single effects added next do not pile up in quadStars with each
    // call.
    std::vector<Ref<SceneObject>> effects = quadStars;
    effects.insert(effects.end(), {shineCircle, particleParent, vignette});
    for (const Ref<SceneObject>& effect : effects)
        if (effect)
            effect->SetActive(active);
}
