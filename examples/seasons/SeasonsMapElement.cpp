/*
 * Passes the piece's current index to each of its scenery groups whenever that index is updated,
 * after the base class has handled the update.
 */
#include "seasons/SeasonsMapElement.h"

#include "engine/data/Fields.h"

REGISTER_COMPONENT(SeasonsMapElement);

void SeasonsMapElement::DeclareFields(FieldList& fields)
{
    VYKSagaMapScrollerElement::DeclareFields(fields);
    fields.Add("scenery", &SeasonsMapElement::scenery);
}

void SeasonsMapElement::OnCurrentIndexUpdated(int nodeIndex, bool infinite)
{
    VYKSagaMapScrollerElement::OnCurrentIndexUpdated(nodeIndex, infinite);
    for (const auto& group : scenery)
        group->Randomize(currentIndex());
}
