/*
 * Ties the generator's settings to the keys of their stored form and finds them by difficulty. The
 * declarations nest: an entry for a difficulty holds a whole settings object, which holds a list
 * of cat weights. The lookup hands out a pointer into that list of entries, not a copy.
 */
#include "puzzle/PuzzleGeneratorSettings.h"

#include <algorithm>

#include "core/flow/KVNLogger.h"
#include "engine/data/Fields.h"

// Each type in allCatTypeList gets an entry, though shouldUseCatWeights starts as false.
PuzzleGeneratorSettings::PuzzleGeneratorSettings()
{
    for (const CatDefinition::CatType type : CatDefinition::allCatTypeList)
        catWeights.push_back({type, 20});
}

void PuzzleGeneratorSettings::CatWeight::DeclareFields(FieldList& fields)
{
    fields.Add("type", &CatWeight::type);
    fields.Add("weight", &CatWeight::weight);
}

void PuzzleGeneratorSettings::DeclareFields(FieldList& fields)
{
    using Self = PuzzleGeneratorSettings;
    // These texts are the keys of the stored settings, so existing data depends on them while the
    // members can be renamed freely. A new member has to be added here too, or it stays out of the
    // stored form.
    fields.Add("minPieces", &Self::minPieces);
    fields.Add("maxPieces", &Self::maxPieces);
    fields.Add("samePieceGroupMaximums", &Self::samePieceGroupMaximums);
    fields.Add("shouldUseCatWeights", &Self::shouldUseCatWeights);
    fields.Add("catWeights", &Self::catWeights);
    fields.Add("priorityCats", &Self::priorityCats);
    fields.Add("priorityCatPercent", &Self::priorityCatPercent);
    fields.Add("maxWidth", &Self::maxWidth);
    fields.Add("maxHeight", &Self::maxHeight);
    fields.Add("minRedHerrings", &Self::minRedHerrings);
    fields.Add("maxRedHerrings", &Self::maxRedHerrings);
    fields.Add("randomBadPriority", &Self::randomBadPriority);
    fields.Add("maxWidthHeightDistance", &Self::maxWidthHeightDistance);
    fields.Add("maxEmptySpacesRatio", &Self::maxEmptySpacesRatio);
    fields.Add("minEmptySpacesRatio", &Self::minEmptySpacesRatio);
    fields.Add("emptySpacesChecksStartAtPercentOfPieces", &Self::emptySpacesChecksStartAtPercentOfPieces);
    fields.Add("interestingPieceTargetRatio", &Self::interestingPieceTargetRatio);
    fields.Add("minInterestingPieceRatio", &Self::minInterestingPieceRatio);
}

void PuzzleGeneratorDifficultySettings::GeneratorSettingsByDifficulty::DeclareFields(FieldList& fields)
{
    fields.Add("difficulty", &GeneratorSettingsByDifficulty::difficulty);
    fields.Add("generatorSettings", &GeneratorSettingsByDifficulty::generatorSettings);
}

void PuzzleGeneratorDifficultySettings::DeclareFields(FieldList& fields)
{
    fields.Add("generatorSettingsByDifficulty", &PuzzleGeneratorDifficultySettings::generatorSettingsByDifficulty);
}

// The pointer is good only until generatorSettingsByDifficulty is changed or destroyed, and
// callers have to check it for null.
const PuzzleGeneratorSettings* PuzzleGeneratorDifficultySettings::GetPuzzleGeneratorSettings(
    Board::Difficulty difficulty) const
{
    const auto found =
        std::ranges::find(generatorSettingsByDifficulty, difficulty, &GeneratorSettingsByDifficulty::difficulty);
    if (found != generatorSettingsByDifficulty.end())
        return &found->generatorSettings;
    KVNLogger::LogErrorFormat("Unable to find PuzzleGeneratorSettings for {0} difficulty", NameOf(difficulty));
    return nullptr;
}
