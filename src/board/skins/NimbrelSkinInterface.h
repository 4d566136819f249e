#pragma once

#include <functional>
#include <string>

#include "board/playfield/NimbrelInteractableVisual.h"
#include "engine/data/EnumNames.h"
#include "engine/motion/RigPlayer.h"
#include "engine/world/Mesh.h"

enum class CatAnimationState
{
    None = 0,
    Neutral = 1,
    Idle = 2,
    Happy = 3,
    Angry = 4,
    Moving = 5,
    Placed = 6
};

constexpr auto NamesOf(CatAnimationState)
{
    using enum CatAnimationState;
    return std::to_array<EnumName<CatAnimationState>>({{None, "None"}, {Neutral, "Neutral"}, {Idle, "Idle"},
        {Happy, "Happy"}, {Angry, "Angry"}, {Moving, "Moving"}, {Placed, "Placed"}});
}

/// What a cat looks like: the top of a skin's model. Below it lies one object that holds the drawing and is turned with
/// the piece.
class NimbrelSkinInterface : public NimbrelInteractableVisual
{
public:
    using AnimationCallback = std::function<void(const std::string& animationName)>;

    virtual void Initialize();
    /// Back to how it rests.
    virtual void StopAllAnimations() = 0;
    /// Gives its duration in seconds. The callback may come at once.
    virtual float PlayAnimationForState(CatAnimationState state, bool loop, AnimationCallback onComplete) = 0;

    /// Red says how far it is from a white flash; the others say nothing.
    void SetRGB(float red, float green, float blue);
    void SetAlpha(float alpha);
    /// Of the whole drawing; white leaves it as it is. For this cat alone.
    void SetTint(Color tint);
    void SetSkinInterfaceModelOffsetAndRotation(Vector3 offset, float degrees);

    /// Null when the model has nothing to show.
    MeshRenderer* meshRenderer() const;

protected:
    const Ref<RigPlayer>& figure() const { return _figure; }

private:
    Ref<SceneObject> offsetTransform;
    Ref<RigPlayer> _figure;
};
