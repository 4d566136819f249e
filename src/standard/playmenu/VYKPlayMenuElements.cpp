/*
 * Builds the column of play menu buttons and gives them their shape. VYKPlayMenuElements creates
 * buttons from templates, keeps them in allButtons and fills them through LoadConfig, which also
 * sets the id that GetButton searches by. SetupSimpleButton then fits a simple button's picture
 * and direction to its place in the column.
 */
#include "standard/playmenu/VYKPlayMenuElements.h"

#include "content/texts/LocStringExtentions.h"
#include "core/flow/KVNLogger.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(VYKPlayMenuElementsButton);
REGISTER_COMPONENT(VYKSimplePlayMenuButton);
REGISTER_COMPONENT(VYKPlayMenuElements);

void VYKPlayMenuElementsButton::DeclareFields(FieldList& fields)
{
    KVNSkribButton::DeclareFields(fields);
    fields.Add("buttonIcon", &VYKPlayMenuElementsButton::_buttonIcon);
}

void VYKPlayMenuElementsButton::LoadConfig(const VYKPlayButtonConfig& config)
{
    object().name = GetKeyName(config.labelLocKey);
    _buttonId = config.id;
    if (_buttonIcon)
        _buttonIcon->SetSprite(config.icon);
    label->SetText(config.labelLocKey);
    SetClickAction(config.clickAction);
}

void VYKSimplePlayMenuButton::DeclareFields(FieldList& fields)
{
    VYKPlayMenuElementsButton::DeclareFields(fields);
    fields.Add("simpleHalfCurveSprite", &VYKSimplePlayMenuButton::simpleHalfCurveSprite);
    fields.Add("simpleFullCurveSprite", &VYKSimplePlayMenuButton::simpleFullCurveSprite);
    fields.Add("simpleSquareSprite", &VYKSimplePlayMenuButton::simpleSquareSprite);
    fields.Need("buttonTransform", &VYKSimplePlayMenuButton::buttonTransform);
    fields.Need("buttonImage", &VYKSimplePlayMenuButton::buttonImage);
    fields.Need("buttonSeparator", &VYKSimplePlayMenuButton::buttonSeparator);
}

void VYKSimplePlayMenuButton::SetupSimpleButton(SimpleButtonType type)
{
    using enum SimpleButtonType;
    _simpleButtonType = type;
    // Top and Bottom share the half-curved sprite; the code below turns it over for Bottom.
    buttonImage->SetSprite(type == Single   ? simpleFullCurveSprite
                           : type == Middle ? simpleSquareSprite
                                            : simpleHalfCurveSprite);
    // Shown where another button follows below.
    buttonSeparator->SetActive(type == Top || type == Middle);

    const auto standsOnItsHead = [](const SceneObject& object) { return object.localScale().y < 0; };
    const auto turnOver = [](SceneObject& object) { object.SetLocalScale(object.localScale() * Vector3(1, -1, 1)); };
    // Buttons are reused, so this may run again with another type. The second of two is Bottom
    // with a negative y scale; as Middle of three it must be turned back, while one that already
    // stands right is left alone.
    if (standsOnItsHead(*buttonTransform) == (type == Bottom))
        return;
    // Scales multiply down the tree, so a child looks upright when its sign matches the body's: -1
    // times -1 is 1. Children are turned only if their sign differs.
    turnOver(*buttonTransform);
    // What lies on the body stays upright.
    for (const auto& child : buttonTransform->children())
        if (standsOnItsHead(*child) != (type == Bottom))
            turnOver(*child);
}

void VYKPlayMenuElements::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("firstButtonTemplate", &VYKPlayMenuElements::firstButtonTemplate);
    fields.Need("buttonTemplate", &VYKPlayMenuElements::buttonTemplate);
    fields.Need("playMenuButtonParent", &VYKPlayMenuElements::playMenuButtonParent);
    fields.Need("cancelButton", &VYKPlayMenuElements::cancelButton);
    fields.Add("playMenuHeader", &VYKPlayMenuElements::playMenuHeader);
}

// Returns null after logging an error when no button has the id, so callers must test the result.
VYKPlayMenuElementsButton* VYKPlayMenuElements::GetButton(int id) const
{
    const auto found = std::ranges::find_if(allButtons, [id](const auto& button) { return button->buttonId() == id; });
    if (found != allButtons.end())
        return found->get();
    KVNLogger::LogErrorFormat("Trying to access a button that does not exist. ID is:{0}", id);
    return nullptr;
}

void VYKPlayMenuElements::SetHeaderText(const Phrase& text)
{
    // The header is optional; without it the text is dropped.
    if (playMenuHeader)
        playMenuHeader->SetText(text);
}

void VYKPlayMenuElements::ConfigureWithButtons(const std::vector<VYKPlayButtonConfig>& configs)
{
    // Buttons are added but not removed: going from 4 entries to 2 keeps all 4 and hides the last
    // two below.
    while (allButtons.size() < configs.size())
    {
        // The very first button has a template of its own; it stays at index 0, so later calls add
        // from the other one.
        const Template& look = allButtons.empty() ? *firstButtonTemplate : *buttonTemplate;
        allButtons.push_back(look.Instantiate(*playMenuButtonParent).Need<VYKPlayMenuElementsButton>());
    }
    for (std::size_t index = 0; index < allButtons.size(); ++index)
    {
        const bool isUsed = index < configs.size();
        allButtons[index]->object().SetActive(isUsed);
        if (isUsed)
            allButtons[index]->LoadConfig(configs[index]);
    }
}
