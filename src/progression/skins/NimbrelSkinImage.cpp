#include "progression/skins/NimbrelSkinImage.h"

#include "board/cats/NimbrelCatManager.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(NimbrelSkinImage);

void NimbrelSkinImage::DeclareFields(FieldList& fields)
{
    fields.Need("catSkinTexture", &NimbrelSkinImage::catSkinTexture);
    fields.Need("loadingIndicator", &NimbrelSkinImage::loadingIndicator);
    fields.Need("placeholder", &NimbrelSkinImage::placeholder);
}

void NimbrelSkinImage::ShowPreview(CatType type, const NimbrelCatSkinDefinition& skin)
{
    NimbrelCatManager::instance()->GetSkinPreviewImage(type, skin, /*loadAsynchronously*/ true, AwaitPicture());
}

void NimbrelSkinImage::ShowLocked(CatType type, NimbrelCatSkinDefinition::SkinType skinType)
{
    NimbrelCatManager::instance()->GetLockedSkinImage(type, skinType, AwaitPicture());
}

void NimbrelSkinImage::Clear()
{
    ++request;
    secondsWaited.reset();
    picture = nullptr;
    catSkinTexture->SetSprite(nullptr);
    catSkinTexture->SetEnabled(false);
    loadingIndicator->SetActive(false);
}

NimbrelCatManager::PictureCallback NimbrelSkinImage::AwaitPicture()
{
    Clear();
    secondsWaited = 0;
    return [self = Ref(this), request = request](CatType, KVNAssetPtr<Texture> loaded)
    {
        if (self && self->request == request)
            self->Show(std::move(loaded));
    };
}

void NimbrelSkinImage::Show(KVNAssetPtr<Texture> loaded)
{
    Clear();
    picture = std::move(loaded);
    catSkinTexture->SetSprite(picture && picture->asset() ? Sprite::Of(picture->asset()) : placeholder);
    catSkinTexture->SetEnabled(true);
}

void NimbrelSkinImage::DoFrame(float deltaTime)
{
    constexpr float DEGREES_A_SECOND = -180;
    if (!secondsWaited || (*secondsWaited += deltaTime) < LOADING_SHOW_MIN)
        return;
    loadingIndicator->SetActive(true);
    loadingIndicator->SetLocalEulerAngles({0, 0, DEGREES_A_SECOND * (*secondsWaited - LOADING_SHOW_MIN)});
}
