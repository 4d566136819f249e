#pragma once

#include "engine/data/Template.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"

class Button;
class InputField;
class Label;
class LayoutElement;
class ScrollView;

/// One variant of the log viewer.
class VYKLogViewElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    /// Oldest first; the newest is shown on top.
    void LoadEntries(const std::vector<std::string>& logHistory);
    std::string GetSearchInputFieldText() const;
    void InputSearch(const std::string& inputText);
    /// Hides the lines without that text, whatever the case of its letters.
    void SearchEntries(const std::string& searchInput);

    void SetDoneButtonCallback(std::function<void()> callback);
    void SetClearButtonCallback(std::function<void()> callback);
    void SetEmailButtonCallback(std::function<void()> callback);
    void SetSearchButtonCallback(std::function<void()> callback);

private:
    struct LineView
    {
        Ref<Label> text;
        Ref<LayoutElement> room;
    };

    static constexpr float COLLAPSED_TEXT_HEIGHT = 500;

    LineView& GetLineView(std::size_t index);
    static float GetTextHeight(const LineView& line);
    /// Shows the whole of a long line, or only its beginning again.
    void LogMessageClicked(const LineView& line);

    Ref<Button> doneButton, clearButton, emailButton, searchButton;
    Ref<InputField> searchInputField;
    TemplatePtr logViewTemplate;
    Ref<UIRect> logViewLayout;
    Ref<ScrollView> logViewScroll;
    std::vector<LineView> createdViews;
    std::size_t numLinesShown = 0;
};
