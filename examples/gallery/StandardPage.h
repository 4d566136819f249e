#pragma once

#include "engine/data/Template.h"
#include "engine/scene/Component.h"

/// Opens what the framework's standard screens can do beyond the cat game: "scenes/standard.xml". The header names
/// values, a box asks for a text, and the results count up.
class StandardPage : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void CountMove();
    void AskForName();
    void ShowResults();

    void DoStart() override;

private:
    TemplatePath questionPath;
    int numMoves = 0;
    std::string playerName = "Cat";
};
