/*
 * Drives two shadows that share one silhouette. `Lift` prepares both, then `DoUpdate` moves
 * `height` towards 1 while the cat is lifted and towards 0 after `Lower`. That height sets both
 * the offset and the opacity of the cast shadow. The landing shadow stays where
 * `ShowLandingShadow` last put it.
 */
#include "board/ghosts/NimbrelCatShadows.h"

#include "board/ghosts/CatOutline.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(NimbrelCatShadows);

void NimbrelCatShadows::DeclareFields(FieldList& fields)
{
    fields.Need("castShadow", &NimbrelCatShadows::castShadow);
    fields.Need("landingShadow", &NimbrelCatShadows::landingShadow);
    fields.Add("castColor", &NimbrelCatShadows::castColor);
    fields.Add("landingColor", &NimbrelCatShadows::landingColor);
    fields.Add("castOffset", &NimbrelCatShadows::castOffset);
    fields.Add("secondsToRise", &NimbrelCatShadows::secondsToRise);
}

void NimbrelCatShadows::Lift(SceneObject& liftedCat, const KVN2DBoolArray& shape)
{
    const TexturePtr silhouette = CatOutline::DrawSilhouette(shape);
    CatOutline::Show(*castShadow, shape, silhouette);
    CatOutline::Show(*landingShadow, shape, silhouette);
    // `Show` has just replaced the material, so the colour must follow it. The cast shadow gets
    // its colour in `DoUpdate`, as its alpha depends on the height.
    landingShadow->materials.front()->color = landingColor;
    cat = liftedCat;
    isLifted = true;
    height = 0;
}

void NimbrelCatShadows::ShowLandingShadow(Vector3 position, Vector3 scale)
{
    landingShadow->object().SetPosition(position);
    landingShadow->object().SetLocalScale(scale);
    landingShadow->object().SetActive(true);
}

void NimbrelCatShadows::HideAtOnce()
{
    HideLandingShadow();
    castShadow->object().SetActive(false);
    // Without a cat, `DoUpdate` leaves the shadows alone until the next `Lift`.
    cat = nullptr;
}

void NimbrelCatShadows::DoUpdate(KVNTimeVals timeVals)
{
    if (!cat)
        return;
    // At 0.14 seconds, a frame of 0.014 adds a tenth. A time of zero or less makes the whole way
    // in one frame.
    const float step = secondsToRise > 0 ? timeVals.deltaGameTime / secondsToRise : 1;
    height = std::clamp(height + (isLifted ? step : -step), 0.0f, 1.0f);
    // Once the cat is down, the landing shadow goes too.
    if (!isLifted && height == 0)
        return HideAtOnce();

    SceneObject& shadow = castShadow->object();
    shadow.SetActive(true);
    // The offset is in cells, so the cat's scale turns it into world units.
    shadow.SetPosition(cat->position() + Vector3(castOffset * height * cat->localScale().x, 0.5f));
    shadow.SetLocalScale(cat->localScale());
    shadow.SetLocalRotation(cat->localRotation());
    castShadow->materials.front()->color = castColor.WithAlpha(castColor.a * height);
}
