#pragma once

#include <vector>

#include "engine/text/Phrase.h"
#include "presentation/controls/KVNToggle.h"

/// A strip of tabs of which exactly one is selected. It is filled once.
class KVNToggleGroup : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// At least two. Fewer than the minimum share the width that so many tabs would have.
    void Populate(const std::vector<Phrase>& options, int startingIndex = 0, int minWidthInToggles = 0);
    /// For those who write on the tabs themselves.
    void PopulateDynamicTabs(int tabCount, int startTabIndex);
    bool IsInitialized() const { return !activeToggles.empty(); }

    /// The nearest tab there is.
    void SetToggleActive(int index);
    void SetInteractable(bool interactable);
    Ref<KVNToggle> GetToggleAtIndex(int index) const;

    Event<int> onSelectionChanged;
    /// The group hears it from its tabs.
    void OnToggleValueChanged(KVNToggle& changed, bool isOn);

private:
    void MakeToggles(std::size_t count);
    void WidenToggles(int minWidthInToggles);

    // The middle one is copied as often as it takes; without it only the ends are used.
    Ref<KVNToggle> leftEndToggle, middleToggle, rightEndToggle;
    std::vector<Ref<KVNToggle>> activeToggles;
};
