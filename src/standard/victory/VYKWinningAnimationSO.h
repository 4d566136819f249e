#pragma once

#include <memory>
#include <vector>

#include "engine/data/DataObject.h"
#include "engine/data/Template.h"

class VYKWinningSequenceBase;

/// One way to cheer a win.
class VYKWinningAnimationBaseSO : public DataObject
{
public:
    static void DeclareFields(FieldList& fields);

    /// A new step that plays it; null for nothing to see.
    virtual std::shared_ptr<VYKWinningSequenceBase> GetSequenceForAnimation() const { return nullptr; }

    /// How often it comes up, beside the others.
    int weight = 10;
};

/// With a particle effect.
class VYKWinningAnimationParticlesSO : public VYKWinningAnimationBaseSO
{
public:
    static void DeclareFields(FieldList& fields);

    std::shared_ptr<VYKWinningSequenceBase> GetSequenceForAnimation() const override;

    TemplatePath parentTemplate;
};

/// All that a game has.
class VYKWinningAnimationsListSO : public DataObject
{
public:
    static void DeclareFields(FieldList& fields);

    std::vector<std::shared_ptr<VYKWinningAnimationBaseSO>> winningAnimationBaseSos;
};
