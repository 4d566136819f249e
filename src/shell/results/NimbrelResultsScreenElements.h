#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/pictures/Sprite.h"
#include "engine/scene/Event.h"
#include "engine/text/Phrase.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"
#include "puzzle/CatDefinition.h"

class KVNCountdownTimer;
class KVNHorizontalFill;
class KVNSkribButton;
class KVNTweenerBase;
class Image;
class Label;
class NimbrelSkinImage;
class VYKSpineSkeletonGraphicController;

/// One variant of the results screen.
class NimbrelResultsScreenElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    void SetButtonCallbacks(std::function<void()> onMenu, std::function<void()> onNextPuzzle);
    /// Empty for a board that is no daily challenge.
    void ShowDate(const Phrase& text);
    /// That cat tells it, dressed as the player has chosen.
    void ShowQuip(CatDefinition::CatType type, Phrase quip);
    /// For who sees to its cat in place of `ShowQuip`.
    void ShowLoadingIndicatorForQuipCat(bool show);
    /// The cushion's speech comes from that side.
    void SetCatPosterior(CatDefinition::CatPosteriorDirection direction);
    /// In place of a quip. The cat's picture is let go.
    void ShowPaw();
    /// The paw that swipes stands ready. The screen's way in may show it.
    void PreparePawAnimation();
    void HidePawAnimation();
    /// Null for the one that the file names.
    void SetPawImage(const SpritePtr& sprite);
    void SetRewardText(const Phrase& text);
    /// The bar fills up to the progress, from 0 to 1.
    void ShowTeaser(Phrase text, bool isSkin, float progress);
    void HideTeaser();
    void ShowConfetti();
    void HideParticles();
    /// Leaves so many canvas units free above the safe area's lower edge. The wall behind stays whole.
    void LiftContent(float height);

    const KVNPresentationParams* GetPresentationParams() override;
    void DoDisable() override;

private:
    void SetShowingQuip(bool showing);
    void FitQuipTo(CatDefinition::CatType type);
    void PointBubbleAt(float headX);

    Ref<KVNPresentationParams> quipPresentationParams;
    Ref<UIRect> contentRoom;
    /// As the designer set it.
    std::optional<float> contentBottom;
    Ref<KVNSkribButton> menuButton, nextPuzzleButton;

    Ref<Label> dcDateBannerText;

    bool isShowingQuip = false;
    Ref<SceneObject> rewardPaw, quipParent;
    // Both may be missing.
    Ref<Image> rewardPawImage;
    Ref<VYKSpineSkeletonGraphicController> pawSpineAnimation;
    Ref<Label> quipLabel;
    Ref<NimbrelSkinImage> quipSkinImage;
    /// Drawn for a cat whose head is on the left, and mirrored for the others. Its tip points at the head.
    Ref<SceneObject> quipBubble;
    Ref<UIRect> quipBubbleTip;
    /// The cushion is as wide as the cat and its margins; the speech comes down to a low cat.
    Ref<UIRect> quipSeat, quipSpeech;
    float quipSeatMargin = 150;
    /// The date of a daily board comes down so far into the speech's room; tall cats are smaller then.
    float heightForDate = 0;

    Ref<SceneObject> teaser, skinTeaserImage, titleTeaserImage;
    Ref<Label> rewardLabel;
    Ref<KVNHorizontalFill> rewardBar;
    std::shared_ptr<KVNTweenerBase> filling;

    Ref<SceneObject> confettiParent;
    float confettiDuration = 7;
    std::shared_ptr<KVNCountdownTimer> confettiTimer;
    Subscription frameRateBlocker;
    std::vector<Ref<SceneObject>> particleParents;
};
