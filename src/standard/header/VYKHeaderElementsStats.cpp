// VYKHeaderElements' chapter on the row of named values.

#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Label.h"
#include "presentation/layouts/KVNToggleableContainer.h"
#include "standard/header/VYKHeaderElements.h"
#include "standard/header/VYKHeaderField.h"

namespace
{
// The minimum and maximum of the shares become the anchors, so a label grows with its field; the
// offsets then move its edges. A missing label is passed over, so callers needn't ask.
void Place(
    const Ref<Label>& label, Rect shares, Vector2 offsetMin, Vector2 offsetMax, TextAlign align, TextAnchor anchor)
{
    if (!label)
        return;
    label->rect().SetAnchors({shares.xMin(), shares.yMin()}, {shares.xMax(), shares.yMax()});
    label->rect().SetOffsets(offsetMin, offsetMax);
    label->align = align;
    label->anchor = anchor;
}
}  // namespace

void VYKHeaderElements::AddField(int id, const Phrase& name, const Phrase& value)
{
    // An id that is taken keeps its first field; the new name and value are dropped.
    if (fieldsById.contains(id) || !fieldTemplate || !statsContainer)
        return;
    VYKHeaderField& field = fieldTemplate->Instantiate(*statsContainer).Need<VYKHeaderField>();
    field.Init(name, value);
    // The list keeps the order of adding, which is the order in the row, while the map finds a
    // field by its id. Both must hold the same fields.
    fields.push_back(field);
    fieldsById[id] = field;
    CheckLabelLayout();
}

void VYKHeaderElements::SetFieldValue(int id, const Phrase& value)
{
    if (const auto found = fieldsById.find(id); found != fieldsById.end())
        found->second->SetValue(value);
}

void VYKHeaderElements::SetFieldVisibility(int id, bool visible)
{
    const auto found = fieldsById.find(id);
    if (found == fieldsById.end() || found->second->isVisible() == visible)
        return;
    found->second->SetVisible(visible);
    CheckLabelLayout();
}

void VYKHeaderElements::CheckLabelLayout()
{
    // A negative threshold turns this layout off and leaves the fields where they are.
    if (visibleLabelsForVerticalTextLayout < 0)
        return;
    const auto isVisible = [](const Ref<VYKHeaderField>& field) { return field->isVisible(); };
    const int numVisible = static_cast<int>(std::ranges::count_if(fields, isVisible));
    // With a threshold of 3, two visible fields have name and value side by side; a third one puts
    // the value below the name in all of them.
    const TextLayout layout =
        numVisible < visibleLabelsForVerticalTextLayout ? TextLayout::Horizontal : TextLayout::Vertical;
    // Only visible fields take an index, so a hidden one leaves no gap. With none visible,
    // PlaceField isn't called and doesn't divide by zero.
    int index = 0;
    for (const Ref<VYKHeaderField>& field : fields)
        if (isVisible(field))
            PlaceField(*field, index++, numVisible, layout);
}

/// They share the row equally.
void VYKHeaderElements::PlaceField(VYKHeaderField& field, int index, int numVisible, TextLayout layout) const
{
    const float share = 1.0f / static_cast<float>(numVisible), left = static_cast<float>(index) * share;
    // Only the third visible field is shifted. Both its offsets get the same shift, so it moves
    // without becoming wider or narrower.
    const bool isMoved = layout == TextLayout::Horizontal && index == 2 && !field.hasManualLayout;
    const Vector2 shift(isMoved ? secondToThirdHorizontalFudgeSpacing : 0, 0);
    field.rect().SetAnchors({left, 0}, {left + share, 1});
    field.rect().SetOffsets(shift, shift);
    if (field.hasManualLayout)
        return;

    const float margin = horizontalSpacing / 2;
    if (layout == TextLayout::Horizontal)
    {
        // A lone field is split in the middle, so its name and value meet at the centre of the
        // row.
        const float split = numVisible < 2 ? 0.5f : labelToValueHorizontal;
        Place(field.nameLabel, {0, 0, split, 1}, {margin, 0}, {-labelHorizontalValueSpacing, 0}, TextAlign::Right,
            TextAnchor::Middle);
        Place(field.valueLabel, {split, 0, 1 - split, 1}, {0, 0}, {-margin, 0}, TextAlign::Left, TextAnchor::Middle);
        return;
    }
    // Heights count from the bottom. With labelToValueVertical at 0.4 the split is 0.6: the name
    // stands on that line in the upper part, and the value hangs from it in the lower one.
    const float split = 1 - labelToValueVertical;
    Place(field.nameLabel, {0, split, 1, 1 - split}, {margin, 0}, {-margin, 0}, TextAlign::Center, TextAnchor::Bottom);
    Place(field.valueLabel, {0, 0, 1, split}, {margin, 0}, {-margin, 0}, TextAlign::Center, TextAnchor::Top);
}

void VYKHeaderElements::SetStatsVisible(bool visible, bool animated)
{
    // Remembered even when there is no container to toggle.
    toggleStatsVisible = visible;
    if (statsToggleContainer)
        statsToggleContainer->SetVisibility(visible, animated);
}

void VYKHeaderElements::SetHeaderContentMode(HeaderContentMode mode)
{
    if (statsContainer)
        statsContainer->SetActive(mode == HeaderContentMode::Stats);
    if (objectiveHeaderElements)
        objectiveHeaderElements->SetActive(mode == HeaderContentMode::Objective);
}
