#pragma once

#include "board/skins/NimbrelCatSkinDefinition.h"
#include "content/loading/KVNAsset.h"
#include "engine/interface/Image.h"

class RigPlayer;
struct Rig;

/// The picture of a skin in a menu. It loads the picture and lets go of it by itself; only the last wish counts.
///
/// A spinner comes when loading takes long, a placeholder when it fails.
class NimbrelSkinImage : public Component
{
public:
    using CatType = CatDefinition::CatType;

    static void DeclareFields(FieldList& fields);

    void ShowPreview(CatType type, const NimbrelCatSkinDefinition& skin);
    /// The living cat in place of its picture: it hops twice and keeps smiling. A block keeps still.
    ///
    /// `onCome` learns how far to the right of the picture's middle the head is.
    void ShowCheering(
        CatType type, const NimbrelCatSkinDefinition& skin, std::function<void(float headX)> onCome = nullptr);
    /// What stands for any skin of that cat and family that is still to be earned.
    void ShowLocked(CatType type, NimbrelCatSkinDefinition::SkinType skinType);
    void Clear();
    /// The spinner comes in place of what is shown, after a while, and goes with the next picture. For who fetches that
    /// elsewhere.
    void SetLoadingIndicatorVisibility(bool show);
    /// How large that cat is shown here.
    Vector2 SizeOf(CatType type) const;

    void DoCreate() override { Clear(); }
    void DoFrame(float deltaTime) override;
    void DoRectChanged() override { FitFigure(); }

private:
    static constexpr float LOADING_SHOW_MIN = 0.25f;

    std::function<void(CatType, KVNAssetPtr<Texture>)> AwaitPicture();
    void Show(KVNAssetPtr<Texture> loaded);
    void ShowFigure(CatType type, std::shared_ptr<const Rig> rig);
    void FitFigure();
    float HeadX() const;
    void PrepareFigure(float cellSize) const;
    float CellSizeFor(Vector2 cells) const;
    void PlayMood(std::size_t index);

    Ref<Image> catSkinTexture;
    Ref<SceneObject> loadingIndicator;
    SpritePtr placeholder;

    KVNAssetPtr<Texture> picture;
    Ref<RigPlayer> figure;
    Vector2 figureCells{1};
    int request = 0;
    /// Empty while nothing is awaited.
    std::optional<float> secondsWaited;
};
