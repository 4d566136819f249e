#pragma once

#include "engine/motion/AnimationCurve.h"
#include "engine/text/Phrase.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"
#include "presentation/widgets/VYKCarouselScroller.h"
#include "progression/avatars/VYKAvatarDefinition.h"

class Button;
class CanvasGroup;
class Image;
class Label;

class VYKAvatarSelectorCell : public VYKCarouselScrollerCellView
{
public:
    static void DeclareFields(FieldList& fields);

    void SetImage(const SpritePtr& picture);
    void SetScale(float scale);
    void SetAlpha(float alpha);

private:
    Ref<Image> avatarImage;
    /// What grows in the middle of the carousel.
    Ref<SceneObject> cellBgImage;
    Ref<CanvasGroup> canvasGroup;
};

/// One variant of the avatar selector: a carousel that goes round, a button, and perhaps the player's name.
class VYKAvatarSelectorElements : public KVNMultiLayoutElementBase, public VYKICarouselScrollerDelegate
{
public:
    static void DeclareFields(FieldList& fields);

    void SetAvatars(std::vector<VYKAvatarDefinition> definitions) { avatars = std::move(definitions); }
    void Init(std::function<void(int index)> onIndexChanged);

    // What the file lacks stays away.
    void SetTitleText(const Phrase& text);
    void SetHeaderText(const Phrase& text);
    /// A player has written it: tags in it print as they stand.
    void SetEditNameText(const std::string& name);
    void SetEditNameVisible(bool visible);
    void DisablePlayerNameEditBox();

    void DoUpdate();
    /// The avatar that stands in the middle, as somebody else has seen it.
    void SetLastKnownDataIndex(int index, bool playUpdateSound);
    /// Without a time it is there at once.
    void JumpToDataIndex(int index, float seconds, TweenEasing easing, bool playUpdateSound);
    bool IsCarouselMoving() const;

    std::function<void(int avatarId)> onDoneButtonPressed;
    /// There is no avatar to report.
    std::function<void()> onNothingChosen;
    std::function<void()> onEditNameButtonPressed;

    int GetNumberOfCells() const override { return static_cast<int>(avatars.size()); }
    float GetCellViewSize() const override;
    RecyclingListCell* GetCellView(RecyclingList& scroller, int dataIndex) override;
    void DecorateCellView(VYKCarouselScroller& scroller, RecyclingListCell& cellView, float distance, int dataIndex,
        int cellIndex) override;

    /// The device has been turned: the avatar stays in the middle.
    void DoEnable() override;

private:
    enum class MoveDirection
    {
        Left = -1,
        Right = 1
    };

    int WrapIndex(int index) const;
    int GetCurrDataIndexFromCarousel() const;
    void OnCarouselClicked(const PointerEvent& event);
    void OnMoveArrowTapped(MoveDirection direction);
    void OnDoneButtonPressed();

    TemplatePtr templateCell;
    Ref<VYKCarouselScroller> carousel;
    Ref<Label> titleText, headerText, editNameText;
    Ref<SceneObject> editNameContainer, editNameButtonContainer;
    Ref<Button> doneButton, editNameButton;
    /// A tap so near to an edge turns the carousel: a share of its width.
    float sideTouchAreaSizeRatio = 0.3f;
    /// By the distance from the middle.
    AnimationCurve cellScaleCurve{{{0, 1, -1, -1}, {1, 0, -1, -1}}}, cellAlphaCurve = cellScaleCurve;
    float carouselSlideTweenTime = 0.25f;
    TweenEasing carouselSlideTweenType = TweenEasing::QuadOut;

    std::vector<VYKAvatarDefinition> avatars;
    std::function<void(int index)> onLastKnownIndexChanged;
    /// The avatar in the middle; -1 before anybody has looked.
    int lastKnownDataIndex = -1;
};
