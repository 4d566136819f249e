#pragma once

#include <algorithm>
#include <functional>
#include <ranges>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/data/Template.h"
#include "engine/interface/UIRect.h"
#include "engine/scene/SceneObject.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"
#include "presentation/screens/KVNIPresentableUIView.h"
#include "presentation/screens/KVNUIManager.h"

class KVNIMultiLayoutUI : public virtual KVNIUIView
{
public:
    virtual void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) = 0;
    virtual void HandleLayoutChanged(const KVNLayout& currentLayout) = 0;
};

/// A screen with a variant for each kind of device, made by hand: phone or tablet, held upright or sideways.
///
/// It makes the variants that suit this device, shows the one that suits how it is held, and swaps it when the device
/// is turned. What it shows has to be the same in all of them: change them together, with `ForEachLayout`.
///
/// The variants are of a class of the screen's own, which names their parts as `Ref` fields:
///
///     class Toolbar : public KVNMultiLayoutUI<ToolbarElements>
///     {
///         void ForbidHints() { ForEachLayout([](ToolbarElements& bar) { bar.hint->SetInteractable(false); }); }
///     };
template <class LayoutType>
class KVNMultiLayoutUI : public Component, public KVNIMultiLayoutUI
{
public:
    static void DeclareFields(FieldList& fields) { fields.Need("layoutTemplates", &KVNMultiLayoutUI::layoutTemplates); }

    /// Once, by the UI manager.
    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override
    {
        CreateElementsFor(supportedLayouts);
        HandleLayoutChanged(currentLayout);
        KVNUIManager::instance()->onLayoutChanged.Subscribe(this, &KVNMultiLayoutUI::HandleLayoutChanged);
    }
    void HandleLayoutChanged(const KVNLayout& currentLayout) override
    {
        const Ref<LayoutType> former = _currentlyDisplayedElement;
        ShowLayout(currentLayout);
        // A variant that has begun to move since the screen turned gets there by itself.
        const bool isMoving = former == _currentlyDisplayedElement && KVNUIManager::instance()->IsViewAnimating(*this);
        auto* element = dynamic_cast<KVNMultiLayoutElementBase*>(_currentlyDisplayedElement.get());
        if (element && !isMoving)
            element->ForceElementsToPresented();
    }

    const Ref<LayoutType>& currentlyDisplayedElement() const { return _currentlyDisplayedElement; }
    const std::vector<Ref<LayoutType>>& GetInstancedLayouts() const { return instancedLayouts; }
    /// Hidden ones too.
    void ForEachLayout(const std::function<void(LayoutType&)>& change)
    {
        if (!change)
            return;
        for (const Ref<LayoutType>& element : instancedLayouts)
            change(*element);
    }

    /// The one that suits: of several, the one that the screen's file names last. The others can be switched off.
    LayoutType& GetMatchingLayout(const KVNLayout& layout, bool hideMismatches = false) const
    {
        const auto matching = std::ranges::find_if(instancedLayouts,
            [&](const Ref<LayoutType>& element) { return KVNLayout::IsMatch(element->layoutType(), layout); });
        const Ref<LayoutType>& found = matching == instancedLayouts.end() ? instancedLayouts.back() : *matching;
        for (const Ref<LayoutType>& element : instancedLayouts)
            if (hideMismatches && element != found)
                element->object().SetActive(false);
        return *found;
    }
    void ShowLayout(const KVNLayout& layout)
    {
        _currentlyDisplayedElement = GetMatchingLayout(layout, /*hideMismatches*/ true);
        if (auto* element = dynamic_cast<KVNIMultiLayoutElementFull*>(_currentlyDisplayedElement.get()))
            UpdateRectTransformSize(*element);
        _currentlyDisplayedElement->object().SetActive(true);
    }

    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals) override {}
    void DoDestroy() override
    {
        if (const Ref<KVNUIManager> manager = KVNUIManager::instance())
            manager->onLayoutChanged.Unsubscribe(this, &KVNMultiLayoutUI::HandleLayoutChanged);
    }

protected:
    /// Over the whole canvas, or just the safe part of it.
    virtual void UpdateRectTransformSize(const KVNIMultiLayoutElementFull& element)
    {
        if (element.constrainToSafeArea())
            return KVNUIManager::instance()->UpdateFullscreenRectTransformToSafeAreaSize(rect());
        rect().SetAnchoredPosition(Vector2(0));
        rect().SetSizeDelta(Vector2(0));
    }

    /// Who takes other variants than the file's changes them before `Init`.
    std::vector<TemplatePtr> layoutTemplates;

private:
    /// From the last to the first, so that a special one that is named after a general one is found before it.
    void CreateElementsFor(const KVNLayout& supportedLayouts)
    {
        for (const TemplatePtr& element : layoutTemplates | std::views::reverse)
        {
            const LayoutType* sample = element->root().GetComponent<LayoutType>();  // none in a broken file
            if (sample && sample->layoutType().IsDeviceMatch(supportedLayouts.device))
                CreateElement(*element);
        }
        if (instancedLayouts.empty())
            CreateElement(*layoutTemplates.at(0));
    }
    void CreateElement(const Template& element)
    {
        instancedLayouts.push_back(element.Instantiate(object()).template Need<LayoutType>());
    }

    std::vector<Ref<LayoutType>> instancedLayouts;
    Ref<LayoutType> _currentlyDisplayedElement;
};
