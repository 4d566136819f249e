#pragma once

#include <vector>

#include "board/skins/NimbrelSkinController.h"
#include "content/loading/KVNAsset.h"
#include "core/collections/KVNPool.h"
#include "engine/data/Template.h"
#include "puzzle/CatDefinitionCollection.h"

struct NimbrelCatSkinDefinition;

/// All cats of one type: those on screen, those that wait for the next board, and the model that they all wear.
class CatVisualsState
{
public:
    using Model = KVNAssetPtr<Template>;

    CatVisualsState(const CatDefinitionCollection& definitions, CatDefinition::CatType type,
        TemplatePtr controllerTemplate, SceneObject& parentContainer);

    void Prepopulate(int count) { pool.Prepopulate(count); }
    /// Active, fully visible, and without a mood.
    Ref<NimbrelSkinController> Fetch() { return pool.Fetch(); }
    void Return(Ref<NimbrelSkinController> cat);

    const NimbrelCatSkinDefinition* activeSkin() const { return _activeSkin; }
    /// Whether the cats wear anything yet.
    bool hasModel() const { return _hasModel; }
    /// What their skin is drawn from; null without a model.
    const Rig* rig() const;
    /// Dresses every cat anew, also those on screen. Without a model they become plain blocks.
    void SetVisuals(const NimbrelCatSkinDefinition* skin, Model model);

private:
    Ref<NimbrelSkinController> Create();
    void Dress(NimbrelSkinController& cat) const;

    CatDefinition::CatType managedCatType;
    const CatDefinition& baseDefinition;
    TemplatePtr controllerTemplate;
    Ref<SceneObject> parentContainer;
    KVNPool<Ref<NimbrelSkinController>> pool;
    std::vector<Ref<NimbrelSkinController>> createdCats;
    const NimbrelCatSkinDefinition* _activeSkin = nullptr;
    Model catModelAsset;
    bool _hasModel = false;
};
