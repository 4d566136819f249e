/*
 * Makes, lends and dresses the cats of one type. The pool calls Create() for new cats, and
 * createdCats remembers them even while they are lent out, so that SetVisuals() reaches those on
 * screen as well as those waiting. Whether a cat is active tells whether it is out of the pool.
 */
#include "board/cats/CatVisualsState.h"

#include "board/cats/PlainBlock.h"
#include "engine/scene/SceneObject.h"

// The pool's factory holds this object's address, so the object must stay where it was built.
CatVisualsState::CatVisualsState(const CatDefinitionCollection& definitions, CatDefinition::CatType type,
    TemplatePtr controllerTemplate, SceneObject& parentContainer)
    : managedCatType(type), baseDefinition(definitions.GetDefinitionForType(CatDefinition::GetBaseCatType(type))),
      controllerTemplate(std::move(controllerTemplate)), parentContainer(parentContainer),
      pool([this] { return Create(); }, /*destroy*/ {},
          [](const Ref<NimbrelSkinController>& cat)
          {
              cat->object().SetActive(true);
              cat->SetAlpha(1);
              cat->StopAllAnimations();
          },
          [](const Ref<NimbrelSkinController>& cat)
          {
              cat->StopAllAnimations();
              cat->object().SetActive(false);
          })
{
}

void CatVisualsState::Return(Ref<NimbrelSkinController> cat)
{
    // One that is back already must not be fetched by two.
    if (cat && cat->object().isActiveSelf())
        pool.Return(cat);
}

Ref<NimbrelSkinController> CatVisualsState::Create()
{
    SceneObject& object = controllerTemplate->Instantiate(*parentContainer);
    object.name = "cat_controller_type_" + std::to_string(static_cast<int>(managedCatType));
    NimbrelSkinController& cat = object.Need<NimbrelSkinController>();
    Dress(cat);
    // New cats wait inactive like returned ones, since Return() takes an active cat for one that
    // is lent out.
    object.SetActive(false);
    createdCats.push_back(cat);
    return cat;
}

const Rig* CatVisualsState::rig() const
{
    // Counts on a model that has a RigPlayer; the manager checks that before it hands one over.
    return catModelAsset ? RigPlayer::FindIn(catModelAsset->asset()->root())->rig().get() : nullptr;
}

void CatVisualsState::SetVisuals(const NimbrelCatSkinDefinition* skin, Model model)
{
    // The old model goes last: cats may still show it.
    const Model formerModel = std::exchange(catModelAsset, std::move(model));
    _activeSkin = skin;
    // This holds for plain blocks too, so it tells that the cats were dressed, not that a model
    // was loaded.
    _hasModel = true;
    for (const Ref<NimbrelSkinController>& cat : createdCats)
        if (cat)
            Dress(*cat);
}

void CatVisualsState::Dress(NimbrelSkinController& cat) const
{
    // The model or block is made under the cat's own object. Blocks take the shape of the base
    // type, also for turned variants.
    cat.AssignSkin(managedCatType,
        catModelAsset ? catModelAsset->asset()->Instantiate(cat.object()).GetComponent<NimbrelSkinInterface>()
                      : &MakePlainBlock(baseDefinition, cat.object()));
}
