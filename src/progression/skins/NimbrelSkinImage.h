#pragma once

#include "board/skins/NimbrelCatSkinDefinition.h"
#include "content/loading/KVNAsset.h"
#include "engine/interface/Image.h"

/// The picture of a skin in a menu. It loads the picture and lets go of it by itself; only the last wish counts.
///
/// A spinner comes when loading takes long, a placeholder when it fails.
class NimbrelSkinImage : public Component
{
public:
    using CatType = CatDefinition::CatType;

    static void DeclareFields(FieldList& fields);

    void ShowPreview(CatType type, const NimbrelCatSkinDefinition& skin);
    /// What stands for any skin of that cat and family that is still to be earned.
    void ShowLocked(CatType type, NimbrelCatSkinDefinition::SkinType skinType);
    void Clear();

    void DoCreate() override { Clear(); }
    void DoFrame(float deltaTime) override;

private:
    static constexpr float LOADING_SHOW_MIN = 0.25f;

    std::function<void(CatType, KVNAssetPtr<Texture>)> AwaitPicture();
    void Show(KVNAssetPtr<Texture> loaded);

    Ref<Image> catSkinTexture;
    Ref<SceneObject> loadingIndicator;
    SpritePtr placeholder;

    KVNAssetPtr<Texture> picture;
    int request = 0;
    /// Empty while nothing is awaited.
    std::optional<float> secondsWaited;
};
