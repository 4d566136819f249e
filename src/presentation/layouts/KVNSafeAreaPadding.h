#pragma once

#include "engine/interface/LayoutGroup.h"
#include "presentation/layouts/KVNSafeAreaOffset.h"

/// Keeps what a layout group places clear of notches and system bars: widens the chosen sides of its padding by as much
/// as those take of the screen.
class KVNSafeAreaPadding : public Component
{
public:
    using PaddingOptions = KVNSafeAreaOffset::OffsetOptions;

    static void DeclareFields(FieldList& fields);

    void DoCreate() override;
    void DoEnable() override;
    void DoDisable() override;

protected:
    virtual void UpdateSafeArea(const KVNLayout& currentLayout);

private:
    Ref<LayoutGroup> layoutGroup;
    PaddingOptions paddingOptions{};
    /// These become narrower instead.
    PaddingOptions invertPadding{};
    /// As the designer set it.
    Padding initialPadding;
};
