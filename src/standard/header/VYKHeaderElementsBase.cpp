/*
 * Fits the header to the safe area and reads its margins back from that same rectangle, so they
 * follow whatever the last fit left there.
 */
#include "standard/header/VYKHeaderElementsBase.h"

#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"
#include "presentation/screens/KVNUIManager.h"

void VYKHeaderElementsBase::DeclareFields(FieldList& fields)
{
    fields.Add("layoutType", &VYKHeaderElementsBase::_layoutType);
}

void VYKHeaderElementsBase::HandleLayoutChanged(const KVNLayout&)
{
    KVNUIManager::instance()->UpdateFullscreenRectTransformToSafeAreaSize(rect());
}

float VYKHeaderElementsBase::GetTopPanelSize() const
{
    // The offset is negative below the top edge: a height of 60 and an offset of -40 give 100.
    return GetHeight() - rect().offsetMax().y;
}

float VYKHeaderElementsBase::GetLeftPanelSize() const
{
    return rect().offsetMin().x;
}

float VYKHeaderElementsBase::GetRightPanelSize() const
{
    return -rect().offsetMax().x;
}
