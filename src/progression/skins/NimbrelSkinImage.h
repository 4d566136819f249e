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
    /// The living cat in place of its picture: happy twice, then it looks around and dozes off. A block keeps still.
    void ShowCheering(CatType type, const NimbrelCatSkinDefinition& skin);
    /// What stands for any skin of that cat and family that is still to be earned.
    void ShowLocked(CatType type, NimbrelCatSkinDefinition::SkinType skinType);
    void Clear();

    void DoCreate() override { Clear(); }
    void DoFrame(float deltaTime) override;
    void DoRectChanged() override { FitFigure(); }

private:
    static constexpr float LOADING_SHOW_MIN = 0.25f;

    std::function<void(CatType, KVNAssetPtr<Texture>)> AwaitPicture();
    void Show(KVNAssetPtr<Texture> loaded);
    void ShowFigure(CatType type, std::shared_ptr<const Rig> rig);
    void FitFigure();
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
