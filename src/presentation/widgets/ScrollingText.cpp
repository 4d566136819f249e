/*
 * Keeps a label as tall as its text or its window, whichever is more, and lets the scroll view
 * work only when the text is the taller one. DoFrame compares the text and the fallback fonts with
 * those last fitted; a difference asks for a new layout and fits the label at once. A changed
 * rectangle fits it too.
 */
#include "presentation/widgets/ScrollingText.h"

#include <cmath>

#include "engine/controls/ScrollView.h"
#include "engine/text/Label.h"

REGISTER_COMPONENT(ScrollingText);

void ScrollingText::DeclareFields(FieldList& fields)
{
    fields.Need("scrollView", &ScrollingText::scrollView);
    fields.Need("label", &ScrollingText::label);
}

std::optional<std::string> ScrollingText::LinkAt(Vector2 pixel) const
{
    // Lines that are scrolled away still belong to the label, so the pixel must first lie within
    // this window.
    if (!isRunning() || !rect().ContainsScreenPoint(pixel))
        return {};
    return label->LinkAt(label->rect().FromScreen(pixel));
}

void ScrollingText::ResetToTop()
{
    scrollView->StopMovement();
    scrollView->ResetToTop();
}

LayoutSize ScrollingText::MeasureAlong(int axis)
{
    return label->MeasureAlong(axis);
}

void ScrollingText::DoFrame(float)
{
    if (fittedText == label->text() && fittedFallbacks == Font::Fallbacks())
        return;
    fittedText = label->text();
    fittedFallbacks = Font::Fallbacks();
    rect().MarkLayoutChanged();
    FitLabel();
}

void ScrollingText::FitLabel()
{
    const float room = rect().size().y;
    const float height = std::max(room, std::ceil(label->SmallestHeight(label->rect().size().x)));
    label->rect().SetHeight(height);

    // A text that fits stays put under the finger.
    scrollView->SetEnabled(height > room);
    // With scrolling switched off, an offset left from a longer text would otherwise remain.
    if (height <= room)
        label->rect().SetAnchoredPosition({label->rect().anchoredPosition().x, 0});
}
