#pragma once

#include "events/map/VYKSagaMapImageHolder.h"
#include "events/map/VYKSagaMapScrollerElement.h"

/// A piece of the map whose scenery differs from place to place.
class SeasonsMapElement : public VYKSagaMapScrollerElement
{
public:
    static void DeclareFields(FieldList& fields);

protected:
    void OnCurrentIndexUpdated(int nodeIndex, bool infinite) override;

private:
    std::vector<Ref<VYKSagaMapImageHolderGroupLogic>> scenery;
};
