/*
 * Checks the table of cats against itself: each turned type must have its base type's shape,
 * turned, and the same name. Numbers that are no type and difficulties without settings are tried
 * as well, where some calls report an error and others throw.
 */
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "Puzzles.h"
#include "puzzle/PuzzleGeneratorSettings.h"

using enum CatDefinition::CatType;

/// Turned clockwise by a quarter.
static KVN2DBoolArray Turned(const KVN2DBoolArray& shape)
{
    // Width and height change places, and (x, y) moves to (height - 1 - y, x). In a shape 3 wide
    // and 2 high, (0,0) goes to (1,0) and (2,1) to (0,2).
    KVN2DBoolArray turned(shape.height(), shape.width());
    for (int y = 0; y < shape.height(); ++y)
        for (int x = 0; x < shape.width(); ++x)
            turned.Set(shape.height() - 1 - y, x, shape.At(x, y));
    return turned;
}

TEST(CatDefinition, TurnedCatsHaveTheTurnedShapeOfTheirBaseType)
{
    for (CatDefinition::CatType type : CatDefinition::allCatTypeList)
    {
        SCOPED_TRACE(NameOf(type));
        const CatDefinition& cat = AllCats()->GetDefinitionForType(type);
        const CatDefinition& base = AllCats()->GetDefinitionForType(CatDefinition::GetBaseCatType(type));
        // 270 degrees clockwise are stored as 90 against the clock.
        const int quarters = (360 - static_cast<int>(cat.rotation())) / 90 % 4;

        // Starts from the base shape and turns it as often as the rotation asks: a stored 90 gives
        // 270 / 90 = 3 turns, and 0 gives 4 % 4 = 0.
        KVN2DBoolArray expected = base.shape();
        for (int turn = 0; turn < quarters; ++turn)
            expected = Turned(expected);
        EXPECT_EQ(cat.shape(), expected);
        EXPECT_EQ(cat.catName(), base.catName());
        // Only the unturned form counts as unique.
        EXPECT_EQ(CatDefinition::IsCatTypeUniqueType(type), quarters == 0);
    }
}

TEST(CatDefinition, TellsWhereTheTailIs)
{
    using enum CatDefinition::CatPosteriorDirection;
    EXPECT_EQ(CatDefinition::GetCatPosteriorDirection(thinReverseLBlock_180), Right);
    EXPECT_EQ(CatDefinition::GetCatPosteriorDirection(sBlock_90), Left);
}

TEST(CatDefinition, NumbersFromOutsideMayBeNoType)
{
    const auto unknown = static_cast<CatDefinition::CatType>(50);
    ConsoleWatch::ExpectError("Unknown Cat Type found: returning argCatType 50.");
    // The unknown number comes back unchanged with an error on the console, whereas asking for its
    // definition throws.
    EXPECT_EQ(CatDefinition::GetBaseCatType(unknown), unknown);
    EXPECT_THROW(AllCats()->GetDefinitionForType(unknown), std::invalid_argument);
}

TEST(CatDefinition, IsGeneratedWithTheSettingsOfItsDifficulty)
{
    PuzzleGeneratorDifficultySettings settings;
    // Both entries are for Hard. Comparing addresses below shows that the first one is found and
    // that the result points into the list, not to a copy.
    settings.generatorSettingsByDifficulty = {{Board::Difficulty::Hard, {}}, {Board::Difficulty::Hard, {}}};
    const auto* hard = settings.GetPuzzleGeneratorSettings(Board::Difficulty::Hard);
    ASSERT_EQ(hard, &settings.generatorSettingsByDifficulty[0].generatorSettings);
    // Settings left at their defaults already hold one weight for each type.
    EXPECT_EQ(hard->catWeights.size(), CatDefinition::allCatTypeList.size());
    ConsoleWatch::ExpectError("Unable to find PuzzleGeneratorSettings for MediumEasy difficulty");
    EXPECT_EQ(settings.GetPuzzleGeneratorSettings(Board::Difficulty::MediumEasy), nullptr);
}
