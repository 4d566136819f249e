/*
 * Keeps a strip element's index, first node and name together whenever it is given a new place,
 * then lets the derived class fill in its content.
 */
#include "events/map/VYKVerticalScrollerElement.h"

#include "core/values/KVNTextFormat.h"
#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"

void VYKVerticalScrollerElement::DeclareFields(FieldList& fields)
{
    fields.Add("amountOfItemsInElement", &VYKVerticalScrollerElement::_amountOfItemsInElement);
    fields.Add("distanceToNextElement", &VYKVerticalScrollerElement::_distanceToNextElement);
    fields.Add("heightFromCenterToTop", &VYKVerticalScrollerElement::_heightFromCenterToTop);
    fields.Add("heightFromCenterToBot", &VYKVerticalScrollerElement::_heightFromCenterToBot);
}

void VYKVerticalScrollerElement::DoFirstUpdate()
{
    // Must run before the first UpdateCurrentIndex, or the name taken here would already carry a
    // number.
    _originalName = object().name;
}

void VYKVerticalScrollerElement::UpdateCurrentIndex(int index, bool isInfinite, int nodeIndex)
{
    _currentIndex = index;
    // Built from the original name, so reuse doesn't pile up prefixes: index 3 of "Hill" reads
    // "Element 3 [Hill]".
    object().name = FormatText("Element {0} [{1}]", index, _originalName);
    _currentStartNodeIndex = nodeIndex;
    // Comes last, so that the derived class already sees the new index and start node.
    OnCurrentIndexUpdated(nodeIndex, isInfinite);
}

void VYKVerticalScrollerElement::UpdateLocalPosition(Vector3 position)
{
    object().SetLocalPosition(position);
}
