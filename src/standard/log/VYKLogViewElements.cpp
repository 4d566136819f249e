/*
 * Shows log lines as a scrolling column and filters them by a search text. LoadEntries reuses the
 * line views already created and makes more from the template when they run out; numLinesShown
 * tells how many are in use. SearchEntries then decides which are active, and a press on a long
 * line opens or folds it.
 */
#include "standard/log/VYKLogViewElements.h"

#include <algorithm>

#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/text/Label.h"
#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_COMPONENT(VYKLogViewElements);

namespace
{
std::string InLowerCase(std::string text)
{
    // Taken as unsigned char because std::tolower is undefined for negative values other than EOF.
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return text;
}
}  // namespace

void VYKLogViewElements::DeclareFields(FieldList& fields)
{
    using Self = VYKLogViewElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("doneButton", &Self::doneButton);
    fields.Need("clearButton", &Self::clearButton);
    fields.Need("emailButton", &Self::emailButton);
    fields.Need("searchButton", &Self::searchButton);
    fields.Need("searchInputField", &Self::searchInputField);
    fields.Need("logViewTemplate", &Self::logViewTemplate);
    fields.Need("logViewLayout", &Self::logViewLayout);
    fields.Need("logViewScroll", &Self::logViewScroll);
}

void VYKLogViewElements::LoadEntries(const std::vector<std::string>& logHistory)
{
    numLinesShown = logHistory.size();
    for (std::size_t index = 0; index < numLinesShown; ++index)
    {
        const LineView& line = GetLineView(index);
        line.text->SetText(logHistory[numLinesShown - 1 - index]);
        line.room->SetPreferredHeight(std::min(GetTextHeight(line), COLLAPSED_TEXT_HEIGHT));
    }
    // The search also switches the views on and off, so it has to come after numLinesShown and the
    // texts are set.
    SearchEntries("");
    logViewScroll->ResetToTop();
}

VYKLogViewElements::LineView& VYKLogViewElements::GetLineView(std::size_t index)
{
    if (index < createdViews.size())
        return createdViews[index];
    SceneObject& made = logViewTemplate->Instantiate(logViewLayout->object());
    const LineView line{
        made.GetComponentsInChildren<Label>(/*includeInactive*/ true).at(0), made.Need<LayoutElement>()};
    // The line is captured by value: createdViews may move its elements when it grows, so a
    // reference into it would not last. The same holds for the reference returned here.
    made.Need<Button>().SetClickAction([this, line] { LogMessageClicked(line); });
    return createdViews.emplace_back(line);
}

float VYKLogViewElements::GetTextHeight(const LineView& line)
{
    return line.text->PreferredHeight(line.text->rect().size().x);
}

void VYKLogViewElements::LogMessageClicked(const LineView& line)
{
    const float fullHeight = GetTextHeight(line);
    // Such a text already has its full height from LoadEntries.
    if (fullHeight < COLLAPSED_TEXT_HEIGHT)
        return;
    const float present = line.room->preferredHeight();
    // From 500 the tween leads to the full height, say 1200; from any other height, even one
    // caught halfway, it leads back to 500.
    KVNLayoutElementTweener::GetPooledTween(present,
        present == COLLAPSED_TEXT_HEIGHT ? fullHeight : COLLAPSED_TEXT_HEIGHT, line.room,
        &LayoutElement::SetPreferredHeight, {.duration = 0.2f, .easing = TweenEasing::QuadOut})
        ->Start();
}

std::string VYKLogViewElements::GetSearchInputFieldText() const
{
    return searchInputField->text();
}

void VYKLogViewElements::InputSearch(const std::string& inputText)
{
    searchInputField->SetText(inputText);
    SearchEntries(inputText);
}

void VYKLogViewElements::SearchEntries(const std::string& searchInput)
{
    const std::string wanted = InLowerCase(searchInput);
    // Goes over all created views, not just those in use: after a log of 10 lines and then one of
    // 4, views 4 to 9 fail the index test and are hidden.
    for (std::size_t index = 0; index < createdViews.size(); ++index)
        createdViews[index].room->object().SetActive(
            index < numLinesShown && InLowerCase(createdViews[index].text->text()).find(wanted) != std::string::npos);
}

void VYKLogViewElements::SetDoneButtonCallback(std::function<void()> callback)
{
    doneButton->SetClickAction(std::move(callback));
}

void VYKLogViewElements::SetClearButtonCallback(std::function<void()> callback)
{
    clearButton->SetClickAction(std::move(callback));
}

void VYKLogViewElements::SetEmailButtonCallback(std::function<void()> callback)
{
    emailButton->SetClickAction(std::move(callback));
}

void VYKLogViewElements::SetSearchButtonCallback(std::function<void()> callback)
{
    searchButton->SetClickAction(std::move(callback));
}
