#include "presentation/layouts/KVNSafeAreaOffset.h"

#include "engine/Engine.h"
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
    {
        manager->onLayoutChanged.Subscribe(this, &KVNSafeAreaOffset::UpdateSafeArea);
        return UpdateSafeArea(KVNUIManager::currentLayout());
    }
    Engine::instance().screen().onSafeAreaChanged.Subscribe(this, &KVNSafeAreaOffset::FollowScreen);
    FollowScreen();
}

void KVNSafeAreaOffset::DoDisable()
{
    if (const Ref<KVNUIManager> manager = KVNUIManager::instance())
        manager->onLayoutChanged.Unsubscribe(this, &KVNSafeAreaOffset::UpdateSafeArea);
    Engine::instance().screen().onSafeAreaChanged.Unsubscribe(this, &KVNSafeAreaOffset::FollowScreen);
    rect().SetOffsets(startOffsetMin, startOffsetMax);
}

void KVNSafeAreaOffset::UpdateSafeArea(const KVNLayout&)
{
    MoveEdgesIn({KVNUIManager::safeAreaLeftOffset(), KVNUIManager::safeAreaBottomOffset()},
        {KVNUIManager::safeAreaRightOffset(), KVNUIManager::safeAreaTopOffset()});
}

void KVNSafeAreaOffset::FollowScreen()
{
    const Canvas* canvas = GetComponentInParents<Canvas>();
    if (!canvas)
        return;
    const Screen& screen = Engine::instance().screen();
    const Rect safe = screen.safeArea();
    MoveEdgesIn(Vector2(safe.xMin(), safe.yMin()) / canvas->scaleFactor(),
        (Vector2(screen.width(), screen.height()) - Vector2(safe.xMax(), safe.yMax())) / canvas->scaleFactor());
}

void KVNSafeAreaOffset::MoveEdgesIn(Vector2 lowerLeft, Vector2 upperRight)
{
    using enum OffsetOptions;
    rect().SetOffsets(startOffsetMin + Vector2(InsetOf(Left, lowerLeft.x), InsetOf(Bottom, lowerLeft.y)),
        startOffsetMax - Vector2(InsetOf(Right, upperRight.x), InsetOf(Top, upperRight.y)));
}

float KVNSafeAreaOffset::InsetOf(OffsetOptions edge, float inset) const
{
    return (static_cast<int>(offsetOptions) & static_cast<int>(edge)) != 0 ? inset : 0;
}
