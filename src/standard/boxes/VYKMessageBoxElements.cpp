/*
 * Connects the parts of a message box to their named fields and reacts to its picture, the height
 * of its text and taps on links. PerformTextLayout reads the text and width of mainText as they
 * are at the call, so it has to run again after either changes. DoPointerClick looks up
 * textLinkActions at the moment of the tap, so actions may be added or replaced while the box is
 * open.
 */
#include "standard/boxes/VYKMessageBoxElements.h"

#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/interface/Image.h"
#include "engine/interface/LayoutElement.h"
#include "engine/interface/UIRect.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/widgets/ScrollingText.h"

REGISTER_COMPONENT(VYKMessageBoxElements);

void VYKMessageBoxElements::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("titleText", &VYKMessageBoxElements::titleText);
    fields.Need("mainImage", &VYKMessageBoxElements::mainImage);
    fields.Add("hiddenByImage", &VYKMessageBoxElements::hiddenByImage);
    fields.Need("mainText", &VYKMessageBoxElements::mainText);
    fields.Need("mainTextArea", &VYKMessageBoxElements::mainTextArea);
    fields.Add("mainTextMaxHeight", &VYKMessageBoxElements::mainTextMaxHeight);
    fields.Add("mainTextMaxHeightLayoutElement", &VYKMessageBoxElements::mainTextMaxHeightLayoutElement);
    fields.Need("secondaryTextGroup", &VYKMessageBoxElements::secondaryTextGroup);
    fields.Need("secondaryTextBold", &VYKMessageBoxElements::secondaryTextBold);
    fields.Need("secondaryTextGrey", &VYKMessageBoxElements::secondaryTextGrey);
    fields.Need("checkBoxToggle", &VYKMessageBoxElements::checkBoxToggle);
    fields.Need("checkBoxText", &VYKMessageBoxElements::checkBoxText);
    fields.Need("textLinkButton", &VYKMessageBoxElements::textLinkButton);
    fields.Add("inputField", &VYKMessageBoxElements::inputField);
    fields.Add("inputErrorText", &VYKMessageBoxElements::inputErrorText);
    fields.Need("button1", &VYKMessageBoxElements::button1);
    fields.Need("button2", &VYKMessageBoxElements::button2);
}

SceneObject& VYKMessageBoxElements::GetMainTextObject() const
{
    return mainText->object();
}

void VYKMessageBoxElements::ShowImage(const SpritePtr& image)
{
    mainImage->SetSprite(image);
    mainImage->object().SetActive(image != nullptr);
    for (const Ref<SceneObject>& decoration : hiddenByImage)
        if (decoration)
            decoration->SetActive(!image);
}

void VYKMessageBoxElements::PerformTextLayout()
{
    // Bound with Add rather than Need, so a variant may lack it; the text height then has no limit
    // here.
    if (!mainTextMaxHeightLayoutElement)
        return;
    // The height is measured at the present width, because a narrower text wraps into more lines.
    // With a limit of 600, a text that wants 750 gets 600, while one that wants 600 or less passes
    // -1.
    const bool isTooHigh =
        mainTextMaxHeight > 1 && mainText->PreferredHeight(mainText->rect().size().x) > mainTextMaxHeight;
    // Written in both cases, so that a shorter text clears the limit left by a longer one.
    mainTextMaxHeightLayoutElement->SetPreferredHeight(isTooHigh ? mainTextMaxHeight : -1);
}

void VYKMessageBoxElements::DoPointerClick(const PointerEvent& event)
{
    // A tap beside the links takes the map's end, so the one test below covers it together with an
    // unknown id.
    const auto link = mainTextArea->LinkAt(event.position);
    const auto found = link ? textLinkActions.find(*link) : textLinkActions.end();
    // An entry may hold an empty function, and calling that would throw.
    if (found != textLinkActions.end() && found->second)
        found->second();
}
