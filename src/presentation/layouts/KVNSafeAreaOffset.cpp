#include "presentation/layouts/KVNSafeAreaOffset.h"

#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"
#include "presentation/screens/KVNUIManager.h"

REGISTER_COMPONENT(KVNSafeAreaOffset);

void KVNSafeAreaOffset::DeclareFields(FieldList& fields)
{
    fields.Add("offsetOptions", &KVNSafeAreaOffset::offsetOptions);
}

void KVNSafeAreaOffset::DoCreate()
{
    startOffsetMin = rect().offsetMin();
    startOffsetMax = rect().offsetMax();
}

void KVNSafeAreaOffset::DoEnable()
{
    if (const Ref<KVNUIManager> manager = KVNUIManager::instance())
        manager->onLayoutChanged.Subscribe(this, &KVNSafeAreaOffset::UpdateSafeArea);
    UpdateSafeArea(KVNUIManager::currentLayout());
}

void KVNSafeAreaOffset::DoDisable()
{
    if (const Ref<KVNUIManager> manager = KVNUIManager::instance())
        manager->onLayoutChanged.Unsubscribe(this, &KVNSafeAreaOffset::UpdateSafeArea);
    rect().SetOffsets(startOffsetMin, startOffsetMax);
}

void KVNSafeAreaOffset::UpdateSafeArea(const KVNLayout&)
{
    using enum OffsetOptions;
    const Vector2 lower(
        InsetOf(Left, KVNUIManager::safeAreaLeftOffset()), InsetOf(Bottom, KVNUIManager::safeAreaBottomOffset()));
    const Vector2 upper(
        InsetOf(Right, KVNUIManager::safeAreaRightOffset()), InsetOf(Top, KVNUIManager::safeAreaTopOffset()));
    rect().SetOffsets(startOffsetMin + lower, startOffsetMax - upper);
}

float KVNSafeAreaOffset::InsetOf(OffsetOptions edge, float inset) const
{
    return (static_cast<int>(offsetOptions) & static_cast<int>(edge)) != 0 ? inset : 0;
}
