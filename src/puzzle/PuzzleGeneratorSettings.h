#pragma once

#include <string>
#include <vector>

#include "puzzle/Board.h"

class FieldList;

/// What boards a generator shall make. Ratios are parts of 1, and -1 stands for no limit.
struct PuzzleGeneratorSettings
{
    struct CatWeight
    {
        CatDefinition::CatType type{};
        int weight = 0;

        static void DeclareFields(FieldList& fields);
    };

    /// With the same weight for every type of cat.
    PuzzleGeneratorSettings();
    static void DeclareFields(FieldList& fields);

    int minPieces = 1, maxPieces = 1;
    std::vector<int> samePieceGroupMaximums;
    bool shouldUseCatWeights = false;
    std::vector<CatWeight> catWeights;
    std::vector<CatDefinition::CatType> priorityCats;
    float priorityCatPercent = 0;
    int maxWidth = 10, maxHeight = 10;
    int minRedHerrings = 0, maxRedHerrings = 0;
    float randomBadPriority = 0;
    int maxWidthHeightDistance = -1;
    float maxEmptySpacesRatio = -1, minEmptySpacesRatio = -1;
    float emptySpacesChecksStartAtPercentOfPieces = 0.66f;
    float interestingPieceTargetRatio = 0, minInterestingPieceRatio = 0;
};

/// The generator's settings for each difficulty.
struct PuzzleGeneratorDifficultySettings
{
    struct GeneratorSettingsByDifficulty
    {
        Board::Difficulty difficulty{};
        PuzzleGeneratorSettings generatorSettings;

        static void DeclareFields(FieldList& fields);
    };

    static void DeclareFields(FieldList& fields);

    /// Null, with an error in the log, when there are none.
    const PuzzleGeneratorSettings* GetPuzzleGeneratorSettings(Board::Difficulty difficulty) const;

    /// The first one for a difficulty counts.
    std::vector<GeneratorSettingsByDifficulty> generatorSettingsByDifficulty;
};
