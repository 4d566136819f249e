/*
 * Keeps the player's skin choice for each base cat type in two families, cats and blocks, and sees
 * that the pooled cats wear it. A change of skin runs from SetSkinForType() through
 * TryNextCandidate(), which loads models asynchronously, to Wear(), which dresses the base type
 * and its turned variants and tells the listeners. Choices are records apart from what is worn, so
 * loading a save changes only the records; InitializeCatPool() or a later change dresses the cats.
 * Request numbers keep a slow load from undoing a newer request.
 */
#include "board/cats/NimbrelCatManager.h"

#include <algorithm>
#include <filesystem>

#include "content/audio/NimbrelAudioManager.h"
#include "content/loading/KVNAssetBundleAssetLoader.h"
#include "core/geometry/KVNQuadMesh.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "engine/Engine.h"
#include "engine/basics/Random.h"
#include "engine/data/Fields.h"
#include "engine/data/Json.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/BoxCollider.h"

REGISTER_COMPONENT(NimbrelCatManager);

namespace
{
// Players' saves are found under these keys, so changing one loses the choices stored under it.
constexpr auto CAT_SKIN_TYPE_KEY = "CatManager_CatSkinType";
constexpr auto CAT_SKIN_DEFINITION_LIST_KEY = "CatManager_CatSkinDefinitionsList";
constexpr auto BLOCK_SKIN_DEFINITION_LIST_KEY = "CatManager_BlockSkinDefinitionsList";

// The saved form of one family's choices. Ids stand in the order of the choices map, and
// ReadChoices() uses their places for ids that it doesn't know.
struct SkinDataWrapper
{
    std::vector<std::string> skinIDs;

    static void DeclareFields(FieldList& fields) { fields.Add("skinIDs", &SkinDataWrapper::skinIDs); }
};

/// The base type itself, then its turned variants.
template <class Work>
void ForEachTypeOf(CatDefinition::CatType baseType, Work work)
{
    for (const auto type : CatDefinition::allCatTypeList)
        if (CatDefinition::GetBaseCatType(type) == baseType)
            work(type);
}

/// Whether there is a skin in it that shows something.
bool IsSound(const CatVisualsState::Model& model)
{
    if (!model || !model->asset())
        return false;
    // The skin component must sit on the root itself, because CatVisualsState takes it from there
    // when it dresses a cat.
    const SceneObject& root = model->asset()->root();
    const RigPlayer* figure = RigPlayer::FindIn(root);
    return root.GetComponent<NimbrelSkinInterface>() && figure && figure->rig();
}

std::string BundleOf(const std::string& path, const char* name)
{
    return std::filesystem::path(path) / name;
}
}  // namespace

// What is declared with Need is used elsewhere without a null check. Quips may be missing, and
// then no cat has one; without the angry clip, blocks get no clip for that state.
void NimbrelCatManager::DeclareFields(FieldList& fields)
{
    fields.Need("catParent", &NimbrelCatManager::catParent);
    fields.Need("catDataDefinitions", &NimbrelCatManager::_catDataDefinitions);
    fields.Need("catSkins", &NimbrelCatManager::_catSkins);
    fields.Add("catQuips", &NimbrelCatManager::catQuips);
    fields.Add("angryBlockAnimationClip", &NimbrelCatManager::angryBlockAnimationClip);
    fields.Need("skinControllerTemplate", &NimbrelCatManager::skinControllerTemplate);
}

void NimbrelCatManager::DoCreate()
{
    KVNSingletonManagerBehaviour::DoCreate();
    // The states are built in place, since their pools hold their addresses. Turned variants have
    // states of their own, so FetchCat() and ReturnCat() can look up any listed type.
    for (const CatType type : CatDefinition::allCatTypeList)
        catVisualsStates.try_emplace(type, *_catDataDefinitions, type, skinControllerTemplate, *catParent);
    // Gives each base type its default before a save is read, so that GetSkinForCatType() finds an
    // entry.
    for (const SkinType skinType : {SkinType::Block, SkinType::Cat})
        ReadChoices(skinType, "");
}

void NimbrelCatManager::DoStart()
{
    // The audio manager may outlive this one; it is then told that no blocks are worn.
    if (const Ref<NimbrelAudioManager> audio = NimbrelAudioManager::gameInstance())
        audio->areBlocksWorn = [cats = Ref(this)] { return cats && cats->currentSkinType() == SkinType::Block; };
}

void NimbrelCatManager::InitializeCatPool(std::function<void()> onComplete)
{
    // onComplete runs once every base type has answered, even if some skins could not be loaded.
    const SkinCallback count = CountBaseTypes(std::move(onComplete));
    for (const CatType type : CatDefinition::uniqueCatTypeList)
        SetSkinForType(type, GetSkinForCatType(type),
            WhileAlive(this,
                [this, type, count](bool isApplied)
                {
                    // The pools are filled after the skin has been dealt with, so that new cats
                    // are dressed once instead of as blocks first. This happens after a failure
                    // too, for the game needs cats in any case.
                    PrePopulateCatsOfBaseType(type, STARTING_NUM_CATS);
                    count(isApplied);
                }));
}

Ref<NimbrelSkinController> NimbrelCatManager::FetchCat(CatType type)
{
    return catVisualsStates.at(type).Fetch();
}

void NimbrelCatManager::ReturnCat(Ref<NimbrelSkinController> cat)
{
    if (cat)
        catVisualsStates.at(cat->catType()).Return(cat);
}

void NimbrelCatManager::PrePopulateCatsOfBaseType(CatType baseType, int count)
{
    ForEachTypeOf(baseType, [&](CatType type) { catVisualsStates.at(type).Prepopulate(count); });
}

void NimbrelCatManager::PrepareCats(const std::vector<CatType>& types, float pixelsPerCell) const
{
    Renderer* renderer = Engine::instance().renderer();
    if (!renderer)
        return;
    // Earlier preparations go first, so that those for a former board or cell size don't pile up.
    renderer->ForgetPreparations();
    // Types that are plain blocks have no rig and are passed over. A sheetSize of (8, 4) at 100
    // pixels a cell asks for 800 by 400.
    for (const CatType type : types)
        if (const Rig* rig = catVisualsStates.at(type).rig())
            renderer->Prepare(*rig->material->mainTexture, rig->sheetSize * pixelsPerCell);
}

void NimbrelCatManager::SetSkinForType(CatType baseType, const NimbrelCatSkinDefinition* skin, SkinCallback onComplete)
{
    const auto* defaultSkin = _catSkins->GetDefaultSkinForType(baseType, _currentSkinType);
    // No skin, or one of the other family, means the default of the family now in use.
    if (!skin || _catSkins->GetSkinTypeForID(baseType, skin->id) != _currentSkinType)
        skin = defaultSkin;

    const CatVisualsState& state = catVisualsStates.at(baseType);
    // Counted before the shortcut below: if A is still loading and the player goes back to the
    // worn B, A must be outdated when it arrives.
    const int request = ++requests[baseType];
    if (state.hasModel() && state.activeSkin() == skin)
    {
        ChoicesOf(_currentSkinType)[baseType] = skin;
        if (onComplete)
            onComplete(true);
        return;
    }

    SkinChange change{baseType, request, {skin}, std::move(onComplete)};
    // Cats that wear nothing yet, or a skin of the other family, can't stay as they are.
    const NimbrelCatSkinDefinition* worn = state.activeSkin();
    // They try the asked skin, then the default, then plain blocks, which null stands for. Cats
    // already in a skin of this family have one candidate, and keep what they wear if it fails.
    if (!worn || _catSkins->GetSkinTypeForID(baseType, worn->id) != _currentSkinType)
        change.candidates.insert(change.candidates.end(), {defaultSkin, nullptr});
    TryNextCandidate(std::move(change));
}

void NimbrelCatManager::SetSkinForType(CatType baseType, const std::string& skinId, SkinCallback onComplete)
{
    SetSkinForType(baseType, _catSkins->GetSkinForID(baseType, skinId), std::move(onComplete));
}

void NimbrelCatManager::TryNextCandidate(SkinChange change)
{
    // It refers to change, so it may be used only until change is moved into the load below.
    const auto report = [&](bool isApplied)
    {
        if (change.onComplete)
            change.onComplete(isApplied);
    };
    if (change.next == change.candidates.size())
        return report(false);
    // Afterwards next is 1 exactly when this is the skin that was asked for; Wear() and the final
    // report go by that.
    const NimbrelCatSkinDefinition* skin = change.candidates[change.next++];
    if (!skin)
    {
        // Blocks need no loading, but they are not what was asked for, so the caller hears false.
        Wear(change, nullptr, nullptr);
        return report(false);
    }

    KVNAssetBundleAssetLoader::LoadAssetAsync<Template>(
        BundleOf(skin->assetBundlePath, NimbrelCatSkinDefinition::SKIN_MODEL), NimbrelCatSkinDefinition::SKIN_MODEL,
        WhileAlive(this,
            [this, change = std::move(change), skin](const CatVisualsState::Model& model)
            {
                // An outdated load neither dresses cats nor tries another candidate, but it still
                // answers, because CountBaseTypes() waits for it.
                const bool isOutdated = requests[change.baseType] != change.request;
                if (!isOutdated && !IsSound(model))
                    return TryNextCandidate(change);
                if (!isOutdated)
                    Wear(change, skin, model);
                if (change.onComplete)
                    change.onComplete(!isOutdated && change.next == 1);
            }));
}

void NimbrelCatManager::Wear(
    const SkinChange& change, const NimbrelCatSkinDefinition* skin, const CatVisualsState::Model& model)
{
    // Only the skin that was asked for becomes the player's choice, not one that stands in for it.
    if (change.next == 1)
        ChoicesOf(_currentSkinType)[change.baseType] = skin;
    // Plain blocks count as the default skin, so that later changes see cats of the current family
    // and not undressed ones.
    const auto* shownSkin = skin ? skin : _catSkins->GetDefaultSkinForType(change.baseType, _currentSkinType);
    // The meshes follow the old model's colliders. They go before the listeners hear of the
    // change, so that a listener asking for the changed type gets a new one.
    ForEachTypeOf(change.baseType, [&](CatType type) { catColliderMeshes.erase(type); });
    ForEachTypeOf(change.baseType,
        [&](CatType type)
        {
            // The cats are dressed before the event, so that listeners find the new skin.
            catVisualsStates.at(type).SetVisuals(shownSkin, model);
            onCatSkinChanged.Trigger(type);
        });
}

void NimbrelCatManager::AdoptSkin(CatType type, const std::string& skinId, SkinCallback onComplete)
{
    const CatType baseType = CatDefinition::GetBaseCatType(type);
    const NimbrelCatSkinDefinition* skin = _catSkins->GetSkinForID(baseType, skinId);
    const auto report = [manager = Ref(this), baseType, skinId, onComplete = std::move(onComplete)](bool isApplied)
    {
        if (isApplied && manager)
        {
            // WriteChoices() prefers an unknown id to the choice, so an old one left here would be
            // saved in place of the adopted skin.
            manager->unknownChoices.erase({manager->_catSkins->GetSkinTypeForID(baseType, skinId), baseType});
            manager->onSkinAdopted.Trigger(skinId);
            manager->onChoicesChanged.Trigger();
        }
        if (onComplete)
            onComplete(isApplied);
    };
    // An id that no skin of this type has changes nothing, and the caller hears false.
    if (!skin)
        return report(false);

    const SkinType skinType = _catSkins->GetSkinTypeForID(baseType, skinId);
    if (skinType == _currentSkinType)
        return SetSkinForType(baseType, skin, report);
    // The other family isn't on screen, so a record is enough; its model is loaded when
    // SwitchToSkinType() brings that family in.
    ChoicesOf(skinType)[baseType] = skin;
    report(true);
}

void NimbrelCatManager::SwitchToSkinType(SkinType skinType, std::function<void()> onComplete)
{
    if (skinType == _currentSkinType)
    {
        if (onComplete)
            onComplete();
        return;
    }
    // Set before the loop, because GetSkinForCatType() and SetSkinForType() both go by the current
    // family. Listeners to onChoicesChanged hear of it while the old skins may still be worn.
    _currentSkinType = skinType;
    onChoicesChanged.Trigger();
    const SkinCallback count = CountBaseTypes(std::move(onComplete));
    for (const CatType type : CatDefinition::uniqueCatTypeList)
        SetSkinForType(type, GetSkinForCatType(type), count);
}

void NimbrelCatManager::ResetSkinsToDefault(std::function<void()> onComplete)
{
    // Without this, ids kept from a save would be written again after the reset. Those of the
    // other family stay.
    std::erase_if(unknownChoices, [this](const auto& choice) { return choice.first.first == _currentSkinType; });
    // The change is announced once, after the last base type has answered, and not once for each
    // type.
    const SkinCallback count = CountBaseTypes(WhileAlive(this,
        [this, onComplete = std::move(onComplete)]
        {
            onChoicesChanged.Trigger();
            if (onComplete)
                onComplete();
        }));
    for (const CatType type : CatDefinition::uniqueCatTypeList)
        SetSkinForType(type, _catSkins->GetDefaultSkinForType(type, _currentSkinType), count);
}

void NimbrelCatManager::ResetSkinsOfBothFamilies()
{
    // Empty text puts the defaults on record and drops unknown ids for both families. Only the
    // current one is then dressed.
    for (const SkinType skinType : {SkinType::Block, SkinType::Cat})
        ReadChoices(skinType, "");
    ResetSkinsToDefault();
}

NimbrelCatManager::SkinCallback NimbrelCatManager::CountBaseTypes(std::function<void()> onComplete) const
{
    // The copies of the callback share this counter. It holds the full number from the start, so
    // types that answer at once can't end the wait early: with 3 base types the third answer
    // completes it. Each type must answer exactly once; its result is ignored.
    const auto numWaiting = std::make_shared<std::size_t>(CatDefinition::uniqueCatTypeList.size());
    return [numWaiting, onComplete = std::move(onComplete)](bool)
    {
        if (--*numWaiting == 0 && onComplete)
            onComplete();
    };
}

bool NimbrelCatManager::AreAllCatsUsingDefaultSkins() const
{
    // Goes by what the cats wear, not by the choices, so a default that stands in for a failed
    // skin counts as default.
    return std::ranges::all_of(catVisualsStates, [this](const auto& entry)
        { return entry.second.activeSkin() == _catSkins->GetDefaultSkinForType(entry.first, _currentSkinType); });
}

const NimbrelCatSkinDefinition* NimbrelCatManager::GetSkinForCatType(CatType type) const
{
    // This is the choice on record; while its model loads, or after that has failed, the cats may
    // wear another.
    return ChoicesOf(_currentSkinType).at(CatDefinition::GetBaseCatType(type));
}

const std::vector<NimbrelCatSkinDefinition>& NimbrelCatManager::GetSkinsForSkinType(
    CatType baseType, SkinType skinType) const
{
    return _catSkins->GetSkinsForCatType(baseType).GetSkinsForSkinType(skinType);
}

const std::vector<NimbrelCatSkinDefinition>& NimbrelCatManager::GetSkinsForCurrentSkinType(CatType baseType) const
{
    return GetSkinsForSkinType(baseType, _currentSkinType);
}

Vector3 NimbrelCatManager::GetSkinRotationOffsetForCatType(CatType type) const
{
    // The worn skin counts here, not the chosen one, since the offset has to fit the model on
    // screen.
    const NimbrelCatSkinDefinition* skin = catVisualsStates.at(type).activeSkin();
    const auto rotation = _catDataDefinitions->GetDefinitionForType(type).rotation();
    return skin ? skin->modelRotationOffset.GetOffsetForCatRotation(rotation) : Vector3(0);
}

AnimationClipPtr NimbrelCatManager::GetBlockAnimationClipForState(CatAnimationState state) const
{
    return state == CatAnimationState::Angry ? angryBlockAnimationClip : nullptr;
}

std::shared_ptr<Mesh> NimbrelCatManager::GetColliderMeshForController(const NimbrelSkinController& cat)
{
    // One mesh serves all cats of a type until Wear() drops it. Without a model the entry stays
    // null, so a later call can still build it.
    std::shared_ptr<Mesh>& mesh = catColliderMeshes[cat.catType()];
    const MeshRenderer* model = cat.skinInterface() ? cat.skinInterface()->meshRenderer() : nullptr;
    if (mesh || !model)
        return mesh;

    mesh = std::make_shared<Mesh>();
    for (const auto& component : model->object().components())
    {
        const auto* collider = dynamic_cast<const BoxCollider*>(component.get());
        if (!collider)
            continue;
        // A collider with centre (1, -0.5) and size (2, 1) gives a rectangle from (0, -1), 2 wide
        // and 1 high. Depth is ignored.
        const Vector3 corner = collider->center - collider->size / 2.0f;
        KVNQuadMesh::Append(*mesh, {corner.x, corner.y, collider->size.x, collider->size.y});
    }
    // The piece may be turned, and then its cells lie elsewhere than the model's.
    for (Vector3& vertex : mesh->vertices)
        vertex = cat.object().InverseTransformPoint(model->object().TransformPoint(vertex));
    return mesh;
}

void NimbrelCatManager::GetSkinPreviewImage(
    CatType type, const NimbrelCatSkinDefinition& skin, bool loadAsynchronously, PictureCallback onLoaded) const
{
    // Nobody would get the picture, so nothing is loaded.
    if (!onLoaded)
        return;
    const std::string bundle = BundleOf(skin.assetBundlePath, NimbrelCatSkinDefinition::SKIN_PREVIEW);
    if (loadAsynchronously)
        KVNAssetBundleAssetLoader::LoadAssetAsync<Texture>(bundle, NimbrelCatSkinDefinition::SKIN_PREVIEW,
            [type, onLoaded = std::move(onLoaded)](KVNAssetPtr<Texture> picture) { onLoaded(type, picture); });
    else
        onLoaded(type, KVNAssetBundleAssetLoader::LoadAsset<Texture>(bundle, NimbrelCatSkinDefinition::SKIN_PREVIEW));
}

void NimbrelCatManager::GetSkinPreviewImage(
    CatType type, const std::string& skinId, bool loadAsynchronously, PictureCallback onLoaded) const
{
    if (const NimbrelCatSkinDefinition* skin = _catSkins->GetSkinForID(type, skinId))
        GetSkinPreviewImage(type, *skin, loadAsynchronously, std::move(onLoaded));
    else if (onLoaded)
        onLoaded(type, nullptr);
}

void NimbrelCatManager::GetLockedSkinImage(CatType type, PictureCallback onLoaded) const
{
    GetLockedSkinImage(type, _currentSkinType, std::move(onLoaded));
}

void NimbrelCatManager::GetLockedSkinImage(CatType type, SkinType skinType, PictureCallback onLoaded) const
{
    if (!onLoaded)
        return;
    const std::string& bundle = _catSkins->GetLockedImagePathForType(type, skinType);
    // The picture is named like its bundle without folder and extension: "locked/cat_a.bundle"
    // holds "cat_a".
    KVNAssetBundleAssetLoader::LoadAssetAsync<Texture>(bundle, std::filesystem::path(bundle).stem(),
        [type, onLoaded = std::move(onLoaded)](KVNAssetPtr<Texture> picture) { onLoaded(type, picture); });
}

void NimbrelCatManager::GetSkinRig(
    const NimbrelCatSkinDefinition& skin, std::function<void(std::shared_ptr<const Rig>)> onLoaded)
{
    // The skin need not be worn. A model that fails IsSound() yields a null rig; onLoaded is
    // called unchecked and must not be empty.
    KVNAssetBundleAssetLoader::LoadAssetAsync<Template>(
        BundleOf(skin.assetBundlePath, NimbrelCatSkinDefinition::SKIN_MODEL), NimbrelCatSkinDefinition::SKIN_MODEL,
        [onLoaded = std::move(onLoaded)](const CatVisualsState::Model& model)
        { onLoaded(IsSound(model) ? RigPlayer::FindIn(model->asset()->root())->rig() : nullptr); });
}

Phrase NimbrelCatManager::GetNameForCat(CatType type) const
{
    const std::string& key = _catDataDefinitions->GetDefinitionForType(type).catName();
    // A name without a phrase is shown as its key.
    return Phrase::findByKey(key).value_or(key);
}

CatDefinition::CatType NimbrelCatManager::GetRandomCatForQuip() const
{
    const auto& types = CatDefinition::uniqueCatTypeList;
    return types[static_cast<std::size_t>(Random::Int(0, static_cast<int>(types.size())))];
}

std::optional<std::string> NimbrelCatManager::GetRandomQuipForCatType(CatType type) const
{
    return catQuips ? catQuips->GetRandomQuipForCatType(type) : std::nullopt;
}

void NimbrelCatManager::SaveMyData(KVNIStorageWriter& writer)
{
    // The number of the enum value is part of the save format: loading takes 1 for blocks and
    // anything else, also a missing entry, for cats.
    writer.SetInt(CAT_SKIN_TYPE_KEY, static_cast<int>(_currentSkinType));
    writer.SetString(CAT_SKIN_DEFINITION_LIST_KEY, WriteChoices(SkinType::Cat));
    writer.SetString(BLOCK_SKIN_DEFINITION_LIST_KEY, WriteChoices(SkinType::Block));
}

void NimbrelCatManager::LoadMyData(KVNIStorageReader& reader)
{
    _currentSkinType = reader.GetInt(CAT_SKIN_TYPE_KEY, 0) == 1 ? SkinType::Block : SkinType::Cat;
    ReadChoices(SkinType::Cat, reader.GetString(CAT_SKIN_DEFINITION_LIST_KEY, ""));
    ReadChoices(SkinType::Block, reader.GetString(BLOCK_SKIN_DEFINITION_LIST_KEY, ""));
}

std::string NimbrelCatManager::WriteChoices(SkinType skinType) const
{
    SkinDataWrapper saved;
    // Each type gets one entry, also without a skin, so that places stay in step with the types.
    // An id that was unknown on loading is written back unchanged and survives until the player
    // chooses anew.
    for (const auto& [type, skin] : ChoicesOf(skinType))
        if (const auto unknown = unknownChoices.find({skinType, type}); unknown != unknownChoices.end())
            saved.skinIDs.push_back(unknown->second);
        else
            saved.skinIDs.push_back(skin ? skin->id : NimbrelCatSkinDefinition::INVALID_SKIN_ID);
    return ToJsonText(saved);
}

/// Every cat has a choice, whatever the text says: what it lacks, or what is unknown by now, is the default skin.
void NimbrelCatManager::ReadChoices(SkinType skinType, const std::string& json)
{
    Choices& chosen = ChoicesOf(skinType);
    for (const CatType type : CatDefinition::uniqueCatTypeList)
    {
        // Defaults come first, so that empty, unreadable or short text still leaves a full set of
        // choices.
        chosen[type] = _catSkins->GetDefaultSkinForType(type, skinType);
        unknownChoices.erase({skinType, type});
    }

    SkinDataWrapper saved;
    if (json.empty() || !ReadJsonText(saved, json))
        return;
    auto place = chosen.begin();  // they are written in this order
    for (const std::string& id : saved.skinIDs)
    {
        // A known id finds its type by itself, whatever its place. An unknown one has only its
        // place to go by, which is trusted when the list has as many ids as there are types: of 12
        // ids for 12 types the fifth belongs to the fifth type, but with 11 it could be anyone's.
        const CatType type = _catSkins->GetCatTypeForID(id);
        if (const auto* skin = _catSkins->GetSkinsForCatType(type).GetSkinWithIDForSkinType(skinType, id))
            chosen[type] = skin;
        else if (saved.skinIDs.size() == chosen.size() && id != NimbrelCatSkinDefinition::INVALID_SKIN_ID)
            unknownChoices[{skinType, place->first}] = id;
        // A list longer than the choices must not push the iterator past the end.
        if (place != chosen.end())
            ++place;
    }
}
