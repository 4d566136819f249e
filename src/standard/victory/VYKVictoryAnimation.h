#pragma once

#include <vector>

#include "engine/motion/AnimationPlayer.h"
#include "engine/text/Label.h"
#include "presentation/layouts/KVNMultiLayoutUI.h"

/// The banner that cheers a win. It has no timing of its own: the victory step switches it on, plays its clip and
/// switches it off again. One file serves every kind of device.
class VYKVictoryAnimation : public Component, public KVNIMultiLayoutUI
{
public:
    enum class VictoryColor
    {
        Golden,
        Blue
    };

    /// The colours of one layer of letters.
    struct FontMaterial
    {
        Color color = Color::white, outlineColor = Color::black;

        static void DeclareFields(FieldList& fields);
    };

    static void DeclareFields(FieldList& fields);

    const AnimationClipPtr& victoryAnimationClip() const { return _victoryAnimationClip; }
    const Ref<AnimationPlayer>& victoryAnimation() const { return _victoryAnimation; }
    /// A second player, for banners whose emblem moves by itself. May be missing.
    const Ref<AnimationPlayer>& iconAnimation() const { return _iconAnimation; }

    virtual void SetHeaderText(const Phrase& text, VictoryColor color, float maxFontSize, float minFontSize);
    virtual void SetSubheaderText(const Phrase& text, VictoryColor color, float maxFontSize, float minFontSize);
    void ShowForFullAnimations() { SetEffectsActive(true); }
    /// Only ribbon and words, which stand at full size without the clip.
    void ShowForReducedAnimations();

    void Init(const KVNLayout&, const KVNLayout&) override {}
    void HandleLayoutChanged(const KVNLayout&) override {}
    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals) override {}

protected:
    virtual void SetTextFontIfNeeded(
        Label& label, float maxFontSize, float minFontSize, const FontMaterial* material) const;

private:
    /// A text is drawn three times, each a little lower than the one before it, which makes its letters thick.
    struct Layers
    {
        Ref<Label> front, back, shadow;
    };

    void SetText(const Layers& layers, const Phrase& text, VictoryColor color, float maxFontSize, float minFontSize);
    void SetEffectsActive(bool active);

    AnimationClipPtr _victoryAnimationClip;
    Ref<AnimationPlayer> _victoryAnimation, _iconAnimation;
    bool shouldOverrideFontMaterialAndSize = true;
    FontMaterial goldenMaterial, goldenBackMaterial, blueMaterial, blueBackMaterial;
    Ref<Label> headerLabel, headerShadowLabel, headerBackLabel;
    Ref<Label> subheaderLabel, subheaderShadowLabel, subheaderBackLabel;
    Ref<SceneObject> particleParent, shineCircle, vignette;
    std::vector<Ref<SceneObject>> quadStars;
};
