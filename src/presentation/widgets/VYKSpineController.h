#pragma once

#include "presentation/widgets/VYKISpineController.h"

/// What the holds on figures of every kind have in common.
class VYKSpineController : public Component, public VYKISpineController
{
public:
    static void DeclareFields(FieldList& fields);

    /// Finds the figure on this object or below it, unless the scene names one.
    void Initialize();

    bool IsAnyTrackPlayingAnimation(const std::string& animationName) const override;
    bool IsTrackPlayingAnimation(const std::string& animationName, int track) const override;
    bool HasAnimationWithName(const std::string& animationName) const override;
    Entry PlayAnimationImmediately(const std::string& animationName, int track = 0, bool loop = false) override;
    Entry EnqueueAnimation(
        const std::string& animationName, int track = 0, bool loop = false, float delay = 0) override;
    std::vector<std::string> GetAllAnimationNames() const override;
    void StopAnimationsOnTrack(int track) override;
    void StopAllAnimations() override;
    void SetSkeletonScale(float scaleX, float scaleY) override;
    void SetAlpha(float alpha) override;
    void SetRGB(float red, float green, float blue);

    const Ref<RigPlayer>& spineAnim() const { return _spineAnim; }
    /// What draws the figure; null without one.
    MeshRenderer* spineMeshRenderer() const;
    void DoCreate() override { Initialize(); }

protected:
    void SetTimeScale(float timeScale);

private:
    Ref<RigPlayer> _spineAnim;
};
