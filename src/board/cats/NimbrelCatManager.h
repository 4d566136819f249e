#pragma once

#include <array>
#include <functional>
#include <map>
#include <memory>
#include <optional>

#include "board/cats/CatVisualsState.h"
#include "board/cats/NimbrelQuips.h"
#include "board/skins/NimbrelCatSkins.h"
#include "core/app/KVNSingletonBehaviour.h"
#include "core/flow/KVNEvent.h"
#include "engine/motion/AnimationClip.h"
#include "engine/pictures/Texture.h"
#include "engine/text/Phrase.h"
#include "puzzle/CatDefinitionCollection.h"

/// Keeps cats of every type ready, dressed in the skins that the player chose.
///
/// There are two families of skins, cats and blocks. The player wears one and has a choice in each; both are saved.
class NimbrelCatManager : public KVNSingletonManagerBehaviour<NimbrelCatManager>
{
public:
    using CatType = CatDefinition::CatType;
    using SkinType = NimbrelCatSkinDefinition::SkinType;
    using SkinCallback = std::function<void(bool isApplied)>;
    using PictureCallback = std::function<void(CatType type, KVNAssetPtr<Texture> picture)>;

    static constexpr int STARTING_NUM_CATS = 3;

    static void DeclareFields(FieldList& fields);

    /// Once for every cat type whose skin has changed.
    KVNEvent<CatType> onCatSkinChanged;
    /// The player has chosen a skin, by its id.
    KVNEvent<std::string> onSkinAdopted;
    /// A skin, the family or a reset: something that wants saving.
    KVNEvent<> onChoicesChanged;

    // Cats
    void InitializeCatPool(std::function<void()> onComplete);
    /// Active, fully visible, and without a mood.
    Ref<NimbrelSkinController> FetchCat(CatType type);
    void ReturnCat(Ref<NimbrelSkinController> cat);
    void PrePopulateCatsOfBaseType(CatType baseType, int count);
    /// Has the cats of the next board drawn for its cell size while the old one still leaves.
    void PrepareCats(const std::vector<CatType>& types, float pixelsPerCell) const;

    // Skins
    SkinType currentSkinType() const { return _currentSkinType; }
    /// A skin of the other family gives way to the default one. What can't be loaded changes nothing.
    void SetSkinForType(CatType baseType, const NimbrelCatSkinDefinition* skin, SkinCallback onComplete = {});
    void SetSkinForType(CatType baseType, const std::string& skinId, SkinCallback onComplete = {});
    /// Remembers the skin in its own family, and puts it on when that family is worn.
    void AdoptSkin(CatType type, const std::string& skinId, SkinCallback onComplete = {});
    void SwitchToSkinType(SkinType skinType, std::function<void()> onComplete = {});
    /// Only in the family that is worn.
    void ResetSkinsToDefault(std::function<void()> onComplete = {});
    void ResetSkinsOfBothFamilies();
    bool AreAllCatsUsingDefaultSkins() const;
    const NimbrelCatSkinDefinition* GetSkinForCatType(CatType type) const;
    const std::vector<NimbrelCatSkinDefinition>& GetSkinsForSkinType(CatType baseType, SkinType skinType) const;
    const std::vector<NimbrelCatSkinDefinition>& GetSkinsForCurrentSkinType(CatType baseType) const;

    // For the cats themselves
    Vector3 GetSkinRotationOffsetForCatType(CatType type) const;
    /// Null for a state in which blocks keep still.
    AnimationClipPtr GetBlockAnimationClipForState(CatAnimationState state) const;
    /// The cells that the cat covers, in the cat's own space.
    std::shared_ptr<Mesh> GetColliderMeshForController(const NimbrelSkinController& cat);

    // Pictures for menus. The handle is null when there is no picture.
    void GetSkinPreviewImage(
        CatType type, const NimbrelCatSkinDefinition& skin, bool loadAsynchronously, PictureCallback onLoaded) const;
    void GetSkinPreviewImage(
        CatType type, const std::string& skinId, bool loadAsynchronously, PictureCallback onLoaded) const;
    void GetLockedSkinImage(CatType type, SkinType skinType, PictureCallback onLoaded) const;
    /// Of the family that is worn.
    void GetLockedSkinImage(CatType type, PictureCallback onLoaded) const;
    /// What the cats of that skin are made of, for one that lives in a menu.
    static void GetSkinRig(
        const NimbrelCatSkinDefinition& skin, std::function<void(std::shared_ptr<const Rig>)> onLoaded);

    // Names, and quips as text ids
    Phrase GetNameForCat(CatType type) const;
    CatType GetRandomCatForQuip() const;
    std::optional<std::string> GetRandomQuipForCatType(CatType type) const;

    const std::shared_ptr<const CatDefinitionCollection>& catDataDefinitions() const { return _catDataDefinitions; }
    const NimbrelCatSkinsCollection& catSkins() const { return *_catSkins; }

    void DoCreate() override;
    void DoStart() override;
    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals) override {}
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    /// One choice for each base type.
    using Choices = std::map<CatType, const NimbrelCatSkinDefinition*>;

    Choices& ChoicesOf(SkinType skinType) { return choices[static_cast<std::size_t>(skinType)]; }
    const Choices& ChoicesOf(SkinType skinType) const { return choices[static_cast<std::size_t>(skinType)]; }
    std::string WriteChoices(SkinType skinType) const;
    void ReadChoices(SkinType skinType, const std::string& json);

    /// A wish for another skin, and what takes its place when it can't be loaded.
    struct SkinChange
    {
        CatType baseType;
        int request;
        /// The last one may be null: plain blocks.
        std::vector<const NimbrelCatSkinDefinition*> candidates;
        SkinCallback onComplete;
        std::size_t next = 0;
    };
    void TryNextCandidate(SkinChange change);
    void Wear(const SkinChange& change, const NimbrelCatSkinDefinition* skin, const CatVisualsState::Model& model);
    /// Calls back when all 12 base types have reported.
    SkinCallback CountBaseTypes(std::function<void()> onComplete) const;

    Ref<SceneObject> catParent;
    std::shared_ptr<const CatDefinitionCollection> _catDataDefinitions;
    std::shared_ptr<const NimbrelCatSkinsCollection> _catSkins;
    std::shared_ptr<const NimbrelQuips> catQuips;
    AnimationClipPtr angryBlockAnimationClip;
    TemplatePtr skinControllerTemplate;

    SkinType _currentSkinType = SkinType::Cat;
    std::array<Choices, 2> choices;
    /// Saved choices that the catalogue lacks, perhaps by mistake. They stay in the save until the player chooses anew.
    std::map<std::pair<SkinType, CatType>, std::string> unknownChoices;
    std::map<CatType, CatVisualsState> catVisualsStates;
    std::map<CatType, std::shared_ptr<Mesh>> catColliderMeshes;
    /// Grows with every change of a base type's skin, so that a slow load doesn't undo a later choice.
    std::map<CatType, int> requests;
};
