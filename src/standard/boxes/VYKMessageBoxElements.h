#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/controls/Pointer.h"
#include "engine/pictures/Sprite.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"

class Button;
class Image;
class InputField;
class KVNSkribButton;
class Label;
class LayoutElement;
class ScrollingText;
class Toggle;

/// The parts of a message box, for one way to hold the device. All but the title and the first button are switched off
/// until they have something to say.
class VYKMessageBoxElements : public KVNMultiLayoutElementBase, public PointerClickHandler
{
public:
    static void DeclareFields(FieldList& fields);

    Ref<Label> titleText, mainText;
    Ref<ScrollingText> mainTextArea;
    Ref<Image> mainImage;
    Ref<SceneObject> secondaryTextGroup;
    Ref<Label> secondaryTextBold, secondaryTextGrey;
    Ref<Toggle> checkBoxToggle;
    Ref<Label> checkBoxText;
    Ref<KVNSkribButton> textLinkButton, button1, button2;
    // Only in variants for boxes that ask for a text.
    Ref<InputField> inputField;
    Ref<Label> inputErrorText;

    /// What a tap on a link inside the main text does, by the link's id.
    std::map<std::string, std::function<void()>> textLinkActions;

    SceneObject& GetMainTextObject() const;
    /// Null for none.
    void ShowImage(const SpritePtr& image);

    /// A text that would make the paper too high gets no more room: it shrinks a little, and then scrolls.
    void PerformTextLayout();

    void DoPointerClick(const PointerEvent& event) override;

private:
    /// The cat that peeps over the edge of a box without a picture.
    std::vector<Ref<SceneObject>> hiddenByImage;
    /// Up to 1 for no limit.
    float mainTextMaxHeight = 0;
    Ref<LayoutElement> mainTextMaxHeightLayoutElement;
};
