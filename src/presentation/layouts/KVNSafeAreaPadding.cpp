/*
 * Adds the insets that the UI manager reports to the padding of the layout group on the same
 * object. It follows the manager's layout event while enabled, and gives the group its first
 * padding back when disabled.
 */
#include "presentation/layouts/KVNSafeAreaPadding.h"

#include <cmath>

#include "core/flow/KVNLogger.h"
#include "engine/data/Fields.h"
#include "presentation/screens/KVNUIManager.h"

REGISTER_COMPONENT(KVNSafeAreaPadding);

void KVNSafeAreaPadding::DeclareFields(FieldList& fields)
{
    fields.Add("paddingOptions", &KVNSafeAreaPadding::paddingOptions);
    fields.Add("invertPadding", &KVNSafeAreaPadding::invertPadding);
}

void KVNSafeAreaPadding::DoCreate()
{
    layoutGroup = GetComponent<LayoutGroup>();
    // Read once, before an update has changed it, since updates and DoDisable both build on this
    // value.
    if (layoutGroup)
        initialPadding = layoutGroup->padding();
    else
        KVNLogger::LogError("No layout group attached to object " + object().name + ", unable to adjust padding");
}

void KVNSafeAreaPadding::DoEnable()
{
    const Ref<KVNUIManager> manager = KVNUIManager::instance();
    // Without a manager there are no insets to read, so the padding stays as it was set.
    if (!layoutGroup || !manager)
        return;
    manager->onLayoutChanged.Subscribe(this, &KVNSafeAreaPadding::UpdateSafeArea);
    UpdateSafeArea(KVNUIManager::currentLayout());
}

void KVNSafeAreaPadding::DoDisable()
{
    if (const Ref<KVNUIManager> manager = KVNUIManager::instance())
        manager->onLayoutChanged.Unsubscribe(this, &KVNSafeAreaPadding::UpdateSafeArea);
    if (layoutGroup)
        layoutGroup->SetPadding(initialPadding);
}

void KVNSafeAreaPadding::UpdateSafeArea(const KVNLayout&)
{
    if (!layoutGroup)
        return;
    const auto widen = [this](PaddingOptions side, float inset)
    {
        // Rounds to whole units; in the default rounding mode a half goes to the even neighbour,
        // so 10.5 gives 10 and 11.5 gives 12.
        const int units = static_cast<int>(std::nearbyint(inset));
        return !Has(paddingOptions, side) ? 0 : Has(invertPadding, side) ? -units : units;
    };
    using enum PaddingOptions;
    // Starts from the first padding, not the present one, or each layout change would widen it
    // further. With 20 at first and an inset of 30, a chosen side gets 50, and -10 if inverted.
    Padding padding = initialPadding;
    padding.left += widen(Left, KVNUIManager::safeAreaLeftOffset());
    padding.right += widen(Right, KVNUIManager::safeAreaRightOffset());
    padding.top += widen(Top, KVNUIManager::safeAreaTopOffset());
    padding.bottom += widen(Bottom, KVNUIManager::safeAreaBottomOffset());
    layoutGroup->SetPadding(padding);
}
