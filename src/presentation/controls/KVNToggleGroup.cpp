/*
 * Turns a list of names into a strip of tabs and keeps one of them selected. Populate makes the
 * tabs from the two ends and copies of the middle one, sizes them, selects the first choice and
 * then listens to them. From then on a tab that goes on switches the others off and the group
 * reports its index. The list of tabs is also the sign that the group has been filled.
 */
#include "presentation/controls/KVNToggleGroup.h"

#include <algorithm>

#include "core/flow/KVNLogger.h"
#include "engine/data/Template.h"
#include "engine/interface/UIRect.h"

REGISTER_COMPONENT(KVNToggleGroup);

void KVNToggleGroup::DeclareFields(FieldList& fields)
{
    fields.Need("leftEndToggle", &KVNToggleGroup::leftEndToggle);
    fields.Add("middleToggle", &KVNToggleGroup::middleToggle);
    fields.Need("rightEndToggle", &KVNToggleGroup::rightEndToggle);
}

void KVNToggleGroup::Populate(const std::vector<Phrase>& options, int startingIndex, int minWidthInToggles)
{
    if (IsInitialized())
        return KVNLogger::LogError("Trying to populate a KVNToggleGroup that has already been populated!");
    // Nothing has been made at this point, so the group can still be filled by a later call.
    if (options.size() < 2)
        return KVNLogger::LogError("Trying to populate a KVNToggleGroup with less than two options!");

    MakeToggles(options.size());
    WidenToggles(minWidthInToggles);
    // Chosen before the group subscribes to its tabs, so the starting tab is not reported through
    // onSelectionChanged.
    SetToggleActive(startingIndex);
    for (std::size_t index = 0; index < activeToggles.size(); ++index)
    {
        KVNToggle& toggle = *activeToggles[index];
        if (toggle.label)
            toggle.label->SetText(options[index]);
        toggle.onToggleValueChanged.Subscribe(this, &KVNToggleGroup::OnToggleValueChanged);
    }
}

void KVNToggleGroup::PopulateDynamicTabs(int tabCount, int startTabIndex)
{
    std::vector<Phrase> names;
    // Three tabs get TempName0 to TempName2 until the caller writes over them. A count below two
    // is refused by Populate.
    for (int index = 0; index < tabCount; ++index)
        names.push_back("TempName" + std::to_string(index));
    Populate(names, startTabIndex);
}

// Lists the tabs from left to right. For a count of 5 that is the left end, the middle one itself
// at 1, copies at 2 and 3, and the right end. For 2 the middle one is hidden and left out.
void KVNToggleGroup::MakeToggles(std::size_t count)
{
    activeToggles.push_back(leftEndToggle);
    if (middleToggle)
    {
        middleToggle->object().SetActive(count > 2);
        for (std::size_t position = 1; position + 1 < count; ++position)
        {
            if (position == 1)
            {
                activeToggles.push_back(middleToggle);
                continue;
            }
            SceneObject& copy = CopyObject(middleToggle->object(), *middleToggle->object().parent());
            // The position serves as sibling index too, which puts the copy in its place in the
            // row and not after the right end.
            copy.SetSiblingIndex(static_cast<int>(position));
            activeToggles.push_back(copy.GetComponent<KVNToggle>());
        }
    }
    activeToggles.push_back(rightEndToggle);
}

void KVNToggleGroup::WidenToggles(int minWidthInToggles)
{
    const int count = static_cast<int>(activeToggles.size());
    if (count >= minWidthInToggles)
        return;
    // With tabs 100 wide, two tabs and a minimum of four, each becomes 100 * 4 / 2 = 200 wide, so
    // the two fill the width of four. The first tab's width counts for them all.
    const float width =
        activeToggles.front()->rect().sizeDelta().x * static_cast<float>(minWidthInToggles) / static_cast<float>(count);
    for (const Ref<KVNToggle>& toggle : activeToggles)
        toggle->rect().SetSizeDelta({width, toggle->rect().sizeDelta().y});
}

void KVNToggleGroup::SetToggleActive(int index)
{
    if (!IsInitialized())
        return;
    // Of three tabs, index 7 selects the last and -1 the first.
    index = std::clamp(index, 0, static_cast<int>(activeToggles.size()) - 1);
    for (std::size_t position = 0; position < activeToggles.size(); ++position)
    {
        KVNToggle& toggle = *activeToggles[position];
        toggle.SetIsOn(static_cast<int>(position) == index);
        // The selected tab can't be tapped, so a tap can't switch it off and leave the strip with
        // none.
        toggle.SetInteractable(!toggle.isOn());
    }
}

void KVNToggleGroup::SetInteractable(bool interactable)
{
    // Allowing input again still leaves out the selected tab, for the same reason as in
    // SetToggleActive.
    for (const Ref<KVNToggle>& toggle : activeToggles)
        toggle->SetInteractable(interactable && !toggle->isOn());
}

Ref<KVNToggle> KVNToggleGroup::GetToggleAtIndex(int index) const
{
    if (index >= 0 && index < static_cast<int>(activeToggles.size()))
        return activeToggles[static_cast<std::size_t>(index)];
    KVNLogger::LogErrorFormat("KVNToggleGroup - Unable to access toggle at index {0}", index);
    return nullptr;
}

void KVNToggleGroup::OnToggleValueChanged(KVNToggle& changed, bool isOn)
{
    // Switching the others off below may call back into this method; those calls end here and
    // report nothing.
    if (!isOn)
        return;
    for (const Ref<KVNToggle>& toggle : activeToggles)
    {
        if (toggle != &changed)
            toggle->SetIsOn(false);
        toggle->SetInteractable(toggle != &changed);
    }
    const auto position = std::find(activeToggles.begin(), activeToggles.end(), &changed);
    // Comes last, so listeners find the other tabs already off. The index counts from 0 at the
    // left end.
    onSelectionChanged.Trigger(static_cast<int>(position - activeToggles.begin()));
}
