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

/// Cheers a win with a particle effect.
class VYKWinningAnimationParticlesSO : public VYKWinningAnimationBaseSO
{
public:
    static void DeclareFields(FieldList& fields);

    std::shared_ptr<VYKWinningSequenceBase> GetSequenceForAnimation() const override;

    TemplatePath parentTemplate;
};

/// All the ways in which a game cheers a win.
class VYKWinningAnimationsListSO : public DataObject
{
public:
    static void DeclareFields(FieldList& fields);

    std::vector<std::shared_ptr<VYKWinningAnimationBaseSO>> winningAnimationBaseSos;
};
