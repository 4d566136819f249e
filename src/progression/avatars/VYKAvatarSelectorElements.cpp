/*
 * Shows the avatars in a carousel and keeps lastKnownDataIndex, the index that Done reports, in
 * step with it. The carousel uses this class as its delegate and asks it for cells and their look.
 * The index changes either from the scroll position, which DoUpdate polls, or from a jump; both go
 * through SetLastKnownDataIndex, which wraps it and reports a change to the owner. SetAvatars has
 * to come before Init, because Init loads the cells.
 */
#include "progression/avatars/VYKAvatarSelectorElements.h"

#include <algorithm>

#include "content/audio/Sounds.h"
#include "core/flow/KVNLogger.h"
#include "engine/controls/Button.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/interface/Image.h"
#include "engine/text/Label.h"

REGISTER_COMPONENT(VYKAvatarSelectorCell);
REGISTER_COMPONENT(VYKAvatarSelectorElements);

void VYKAvatarSelectorCell::DeclareFields(FieldList& fields)
{
    fields.Need("avatarImage", &VYKAvatarSelectorCell::avatarImage);
    fields.Need("cellBgImage", &VYKAvatarSelectorCell::cellBgImage);
    fields.Need("canvasGroup", &VYKAvatarSelectorCell::canvasGroup);
}

void VYKAvatarSelectorCell::SetImage(const SpritePtr& picture)
{
    avatarImage->SetSprite(picture);
}

// Scales the background object and not the cell itself, so the width that the carousel reckons
// with stays the same.
void VYKAvatarSelectorCell::SetScale(float scale)
{
    cellBgImage->SetLocalScale({scale, scale, 1});
}

// A curve may overshoot between its keys, so its value is brought back into 0 to 1.
void VYKAvatarSelectorCell::SetAlpha(float alpha)
{
    canvasGroup->SetAlpha(std::clamp(alpha, 0.0f, 1.0f));
}

// The parts declared with Add are tested for null before use. Those declared with Need are used
// without a test, so a part moved from Need to Add needs one.
void VYKAvatarSelectorElements::DeclareFields(FieldList& fields)
{
    using Self = VYKAvatarSelectorElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("templateCell", &Self::templateCell);
    fields.Need("carousel", &Self::carousel);
    fields.Add("titleText", &Self::titleText);
    fields.Add("headerText", &Self::headerText);
    fields.Add("editNameContainer", &Self::editNameContainer);
    fields.Add("editNameText", &Self::editNameText);
    fields.Need("doneButton", &Self::doneButton);
    fields.Add("editNameButtonContainer", &Self::editNameButtonContainer);
    fields.Add("editNameButton", &Self::editNameButton);
    fields.Add("sideTouchAreaSizeRatio", &Self::sideTouchAreaSizeRatio);
    fields.Add("cellScaleCurve", &Self::cellScaleCurve);
    fields.Add("cellAlphaCurve", &Self::cellAlphaCurve);
    fields.Add("carouselSlideTweenTime", &Self::carouselSlideTweenTime);
    fields.Add("carouselSlideTweenType", &Self::carouselSlideTweenType);
}

void VYKAvatarSelectorElements::Init(std::function<void(int index)> onIndexChanged)
{
    onLastKnownIndexChanged = std::move(onIndexChanged);
    // The click actions look up the callbacks when the click comes, so the owner may set or
    // replace those after Init.
    doneButton->SetClickAction([this] { OnDoneButtonPressed(); });
    if (editNameButton)
        editNameButton->SetClickAction(
            [this]
            {
                if (onEditNameButtonPressed)
                    onEditNameButtonPressed();
            });
    // The delegate comes first, since ReloadData needs it for the count, size and content of the
    // cells. The fresh cells then get their scale and alpha.
    carousel->SetCarouselDelegate(this);
    carousel->onPointerClickAction = [this](const PointerEvent& event) { OnCarouselClicked(event); };
    carousel->ReloadData();
    carousel->DecorateActiveCells();
}

void VYKAvatarSelectorElements::SetTitleText(const Phrase& text)
{
    if (titleText)
        titleText->SetText(text);
}

void VYKAvatarSelectorElements::SetHeaderText(const Phrase& text)
{
    if (headerText)
        headerText->SetText(text);
}

void VYKAvatarSelectorElements::SetEditNameText(const std::string& name)
{
    if (!editNameText)
        return;
    editNameText->readsTags = false;
    editNameText->SetText(name);
}

void VYKAvatarSelectorElements::SetEditNameVisible(bool visible)
{
    if (editNameContainer)
        editNameContainer->SetActive(visible);
}

void VYKAvatarSelectorElements::DisablePlayerNameEditBox()
{
    if (editNameButtonContainer)
        editNameButtonContainer->SetActive(false);
}

// The carousel's cells

float VYKAvatarSelectorElements::GetCellViewSize() const
{
    // All cells are as wide as the template's root.
    return templateCell->root().Need<UIRect>().size().x;
}

// A recycled cell may still show another avatar, so its picture is set each time. A cell of the
// wrong type is logged and comes back as null.
RecyclingListCell* VYKAvatarSelectorElements::GetCellView(RecyclingList& scroller, int dataIndex)
{
    auto* cell = dynamic_cast<VYKAvatarSelectorCell*>(&scroller.GetRecycledCellView(*templateCell));
    if (cell)
        cell->SetImage(avatars.at(static_cast<std::size_t>(dataIndex)).GetAvatarSprite());
    else
        KVNLogger::LogError("Invalid cell sent to GetCellView");
    return cell;
}

void VYKAvatarSelectorElements::DecorateCellView(
    VYKCarouselScroller&, RecyclingListCell& cellView, float distance, int, int)
{
    auto* cell = dynamic_cast<VYKAvatarSelectorCell*>(&cellView);
    if (!cell)
        return KVNLogger::LogError("Invalid cell sent to DecorateCellView");
    // With the default curves a cell in the middle, at distance 0, has alpha and scale 1, and at
    // distance 1 both are 0.
    cell->SetAlpha(cellAlphaCurve.Evaluate(distance));
    cell->SetScale(cellScaleCurve.Evaluate(distance));
}

// The avatar in the middle

int VYKAvatarSelectorElements::WrapIndex(int index) const
{
    // The remainder of a negative number is negative in C++, hence the added count. With 5
    // avatars, -1 gives (-1 + 5) % 5 = 4, and 5 gives 0. Without avatars the index passes
    // unchanged, which avoids a division by zero.
    const int count = GetNumberOfCells();
    return count == 0 ? index : (index % count + count) % count;
}

int VYKAvatarSelectorElements::GetCurrDataIndexFromCarousel() const
{
    return carousel->GetDataIndexAtScrollPosition(carousel->scrollPosition());
}

void VYKAvatarSelectorElements::SetLastKnownDataIndex(int index, bool playUpdateSound)
{
    // The new index is stored before anybody is told, because the owner's callback leads back
    // here. That second call finds the same value and returns.
    if (std::exchange(lastKnownDataIndex, WrapIndex(index)) == WrapIndex(index))
        return;
    if (onLastKnownIndexChanged)
        onLastKnownIndexChanged(lastKnownDataIndex);
    if (playUpdateSound)
        PlaySound("carouselScrollTick");
}

// While the carousel glides to a target, lastKnownDataIndex already holds that target. Reading the
// position then would replace it with the avatars passing by.
void VYKAvatarSelectorElements::DoUpdate()
{
    if (object().isActive() && !avatars.empty() && !carousel->IsTweening())
        SetLastKnownDataIndex(GetCurrDataIndexFromCarousel(), /*playUpdateSound*/ true);
}

void VYKAvatarSelectorElements::JumpToDataIndex(int index, float seconds, TweenEasing easing, bool playUpdateSound)
{
    if (avatars.empty())
        return;
    // Noted even when this layout is inactive, so that DoEnable can make the jump later.
    SetLastKnownDataIndex(index, /*playUpdateSound*/ false);
    if (!object().isActive())
        return;
    // Remembers the index seen at the last call, and ticks once when another avatar has come to
    // the middle since then.
    const auto tick = [this, seen = GetCurrDataIndexFromCarousel()]() mutable
    {
        if (std::exchange(seen, GetCurrDataIndexFromCarousel()) != GetCurrDataIndexFromCarousel())
            PlaySound("carouselScrollTick");
    };
    // Takes the wrapped index, not the argument, which may be one step beyond either end.
    carousel->JumpToDataIndex(
        lastKnownDataIndex, seconds, easing, playUpdateSound ? std::function<void()>(tick) : std::function<void()>());
    carousel->DecorateActiveCells();
}

void VYKAvatarSelectorElements::DoEnable()
{
    if (lastKnownDataIndex >= 0)
        JumpToDataIndex(lastKnownDataIndex, 0, TweenEasing::Linear, /*playUpdateSound*/ false);
}

bool VYKAvatarSelectorElements::IsCarouselMoving() const
{
    return carousel->IsTweening() || carousel->IsScrolling();
}

// The player's finger

void VYKAvatarSelectorElements::OnCarouselClicked(const PointerEvent& event)
{
    if (event.isDragging)
        return;
    const Rect area = carousel->rect().rect();
    // Where the tap lies between the left edge, 0, and the right edge, 1. With an area from -200
    // to 200 and a ratio of 0.3, a tap at x = -100 gives 0.25 and moves left, 100 gives 0.75 and
    // moves right, and 0 gives 0.5 and does nothing.
    const float share = area.width > 0 ? (carousel->rect().FromScreen(event.position).x - area.xMin()) / area.width : 0;
    if (share < sideTouchAreaSizeRatio)
        OnMoveArrowTapped(MoveDirection::Left);
    else if (share > 1 - sideTouchAreaSizeRatio)
        OnMoveArrowTapped(MoveDirection::Right);
}

// Counts from the noted index, which during a slide is already its target, so two quick taps move
// two avatars on. From the first avatar, left leads to the last.
void VYKAvatarSelectorElements::OnMoveArrowTapped(MoveDirection direction)
{
    JumpToDataIndex(lastKnownDataIndex + static_cast<int>(direction), carouselSlideTweenTime, carouselSlideTweenType,
        /*playUpdateSound*/ false);
    PlaySound("carouselArrowTap");
}

void VYKAvatarSelectorElements::OnDoneButtonPressed()
{
    carousel->Snap(/*immediately*/ true);
    // An index of -1 means that none has been noted yet. It has to be caught here, since as an
    // unsigned index it would make at() throw.
    if (avatars.empty() || lastKnownDataIndex < 0)
    {
        if (onNothingChosen)
            onNothingChosen();
    }
    else if (onDoneButtonPressed)
        onDoneButtonPressed(avatars.at(static_cast<std::size_t>(lastKnownDataIndex)).GetUniqueID());
}
