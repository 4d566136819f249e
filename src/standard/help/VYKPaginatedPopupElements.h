#pragma once

#include <functional>
#include <vector>

#include "engine/controls/Pointer.h"
#include "engine/data/Template.h"
#include "engine/text/Phrase.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"
#include "presentation/tweens/KVNTweenTracker.h"

class Button;
class CanvasGroup;
class Image;
class KVNButton;
class KVNRawImageResourceLoader;
class Label;

/// One page of a paged popup.
class VYKPaginatedPopupPage : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    Ref<CanvasGroup> group;
    std::string pageButtonLabelText() const;
    void SetPageButtonLabelText(const Phrase& text);

    // For those who fill pages by code. Each may be missing.
    Ref<Label> pageText;
    Ref<Image> pageImage;
    Ref<KVNButton> pageButton;
    Ref<KVNRawImageResourceLoader> pageRawImageLoader;
};

/// A paged popup in one layout. It shows the page that it is told to, and tells when the player wants another.
class VYKPaginatedPopupElements : public KVNMultiLayoutElementBase, public PointerDragHandler
{
public:
    using Action = std::function<void()>;

    static void DeclareFields(FieldList& fields);

    virtual void Init(const Action& onClose, Action onNext, Action onPrevious);
    const std::vector<Ref<VYKPaginatedPopupPage>>& GetPages() const { return pages; }
    /// In place of those that the file names. The first one is shown.
    virtual void SetPages(std::vector<Ref<VYKPaginatedPopupPage>> newPages);
    int GetCurrentPageIndex() const { return shownIndex; }
    const Ref<VYKPaginatedPopupPage>& GetDisplayedPage() const { return pages.at(shownIndex); }
    /// May be empty.
    const Ref<CanvasGroup>& GetRootGroup() const { return rootGroup; }
    void SetPrevButtonActive(bool isActive);
    void SetNextButtonActive(bool isActive);

    /// At once.
    void ShowPage(int pageIndex);
    /// The page on show fades into that one.
    void SwapTo(int pageIndex);
    bool IsAnimatingNextPage() const { return fades && fades->HasActiveTweeners(); }

    // Each may be missing.
    Ref<Label> header;
    Ref<Button> closeButton, prevButton, nextButton;

    void DoDrag(const PointerEvent& event) override;
    void DoEndDrag(const PointerEvent&) override { pageTurnedViaDrag = false; }
    void DoDisable() override { pageTurnedViaDrag = false; }

private:
    void CleanUpTweeners();
    void UpdateNavigation(int pageIndex);
    Vector2 RecentMovement(Vector2 movement);

    std::vector<Ref<VYKPaginatedPopupPage>> pages;
    int shownIndex = 0;
    Ref<CanvasGroup> rootGroup;
    Ref<Label> pageCount;
    TemplatePtr pageDotTemplate;
    Ref<SceneObject> pageDotGroup;
    Color pageDotActiveColor = Color::white, pageDotInactiveColor = Color::white;
    /// How far a finger has to get in a sixtieth of a second, in dots of a screen with 160 of them to the inch.
    float pageTurnDragThreshold = 10;

    std::vector<Ref<Image>> pageDots;
    std::unique_ptr<KVNTweenTracker> fades;
    Action onNextAction, onPreviousAction;
    bool pageTurnedViaDrag = false;
    Vector2 gatheredMovement{0};
    double gatheringSince = 0;
};
