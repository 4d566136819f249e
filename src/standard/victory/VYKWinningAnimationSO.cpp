/*
 * Declares the data fields of the winning animations and of their list, and turns a particle
 * animation into a sequence that can be played.
 */
#include "standard/victory/VYKWinningAnimationSO.h"

#include "standard/victory/VYKWinningSequenceParticles.h"

REGISTER_DATA(VYKWinningAnimationBaseSO);
REGISTER_DATA(VYKWinningAnimationParticlesSO);
REGISTER_DATA(VYKWinningAnimationsListSO);

void VYKWinningAnimationBaseSO::DeclareFields(FieldList& fields)
{
    DataObject::DeclareFields(fields);
    fields.Add("weight", &VYKWinningAnimationBaseSO::weight);
}

void VYKWinningAnimationParticlesSO::DeclareFields(FieldList& fields)
{
    // The base class declares the weight, which would be missing here without this call.
    VYKWinningAnimationBaseSO::DeclareFields(fields);
    fields.Need("parentTemplate", &VYKWinningAnimationParticlesSO::parentTemplate);
}

std::shared_ptr<VYKWinningSequenceBase> VYKWinningAnimationParticlesSO::GetSequenceForAnimation() const
{
    // Makes a new sequence at each call, because one gives up its template in Cleanup and can't
    // play again.
    return std::make_shared<VYKWinningSequenceParticles>(parentTemplate.Load());
}

void VYKWinningAnimationsListSO::DeclareFields(FieldList& fields)
{
    DataObject::DeclareFields(fields);
    fields.Add("winningAnimationBaseSos", &VYKWinningAnimationsListSO::winningAnimationBaseSos);
}
