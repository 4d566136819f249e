#pragma once

#include <random>
#include <vector>

#include "engine/data/DataObject.h"
#include "engine/world/SpriteRenderer.h"

// Scenery that differs from place to place along the map, and is always the same at each of them.

/// Which pictures suit a place.
enum class SagaMapImageHolderType
{
    A,
    B,
    C,
    D,
    E,
    F,
    G,
    H
};

constexpr auto NamesOf(SagaMapImageHolderType)
{
    using enum SagaMapImageHolderType;
    return std::to_array<EnumName<SagaMapImageHolderType>>(
        {{A, "A"}, {B, "B"}, {C, "C"}, {D, "D"}, {E, "E"}, {F, "F"}, {G, "G"}, {H, "H"}});
}

/// The pictures to choose from.
class VYKSagaMapImageHolderConfiguration : public DataObject
{
public:
    using Generator = std::minstd_rand;

    static void DeclareFields(FieldList& fields);

    /// Null when there is none of that type. Throws for no type at all.
    SpritePtr GetRandomSprite(SagaMapImageHolderType holderType, Generator& random) const;
    bool ShouldBeEmpty(int segmentIndex) const;

    /// From the first to before the second.
    static int RandomInt(Generator& random, int from, int before);

private:
    /// 1 for a stretch of the map without scenery, 0 for any other; then it begins anew.
    std::vector<int> emptySpaceMask;
    std::vector<SpritePtr> a_Sprites, b_Sprites, c_Sprites, d_Sprites, e_Sprites, f_Sprites, g_Sprites, h_Sprites;
};

/// A place for one picture.
class VYKSagaMapImageHolder : public Component
{
public:
    using Configuration = VYKSagaMapImageHolderConfiguration;

    static void DeclareFields(FieldList& fields);

    /// Shows a picture, and some of the secondary ones around it.
    void Randomize(Configuration::Generator& random, const Configuration& config, bool skipSecondary);
    void RandomizeImage(Configuration::Generator& random, const Configuration& config);
    void SetVisibility(bool isVisible);

private:
    SagaMapImageHolderType holderType = SagaMapImageHolderType::A;
    Ref<SpriteRenderer> spriteRenderer;
    std::vector<Ref<VYKSagaMapImageHolder>> secondaryImageHoldersRequired, secondaryImageHoldersRandomized;
};

/// All places of a stretch of the map, and the groups in which they may be filled. What sets up such a stretch calls
/// `Randomize` with its index.
class VYKSagaMapImageHolderGroupLogic : public Component
{
public:
    using Configuration = VYKSagaMapImageHolderConfiguration;
    struct SagaMapImageHolderDefinition
    {
        static void DeclareFields(FieldList& fields);
        void Randomize(Configuration::Generator& random, const Configuration& config) const;

        std::vector<Ref<VYKSagaMapImageHolder>> primaryImageHolders;
        int minPrimaryVisible = 1, maxPrimaryVisible = 1;
        bool randomizeAllSecondaryHolders = false;
    };

    static void DeclareFields(FieldList& fields);
    void Randomize(int pathElementIndex);

private:
    bool doNotRandomize = false;
    std::vector<SagaMapImageHolderDefinition> imageHolderDefinitions;
    std::shared_ptr<Configuration> config;
};
