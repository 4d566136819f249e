#pragma once

#include <functional>
#include <vector>

#include "engine/data/Template.h"
#include "engine/interface/Image.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"
#include "standard/playmenu/VYKPlayButtonConfig.h"

class VYKPlayMenuElementsButton : public KVNSkribButton
{
public:
    static void DeclareFields(FieldList& fields);

    /// Its object is named after its text: "VYK_REPLAY".
    void LoadConfig(const VYKPlayButtonConfig& config);
    int buttonId() const { return _buttonId; }
    /// May be missing.
    const Ref<Image>& buttonIcon() const { return _buttonIcon; }

private:
    int _buttonId = 0;
    Ref<Image> _buttonIcon;
};

/// A button of the play menu whose body is rounded where the column ends.
class VYKSimplePlayMenuButton : public VYKPlayMenuElementsButton
{
public:
    enum class SimpleButtonType
    {
        Top,
        Middle,
        Bottom,
        Single
    };

    static void DeclareFields(FieldList& fields);

    void SetupSimpleButton(SimpleButtonType type);
    SimpleButtonType simpleButtonType() const { return _simpleButtonType; }

private:
    SimpleButtonType _simpleButtonType = SimpleButtonType::Single;
    /// The half one is drawn for the top; the last button has it upside down.
    SpritePtr simpleHalfCurveSprite, simpleFullCurveSprite, simpleSquareSprite;
    Ref<SceneObject> buttonTransform, buttonSeparator;
    Ref<Image> buttonImage;
};

/// One variant of the play menu. It makes a button for each entry, and keeps those that it needs no longer.
class VYKPlayMenuElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    void ConfigureWithButtons(const std::vector<VYKPlayButtonConfig>& configs);
    /// Also one that isn't shown now. Null, and an error in the log, when none has that id.
    VYKPlayMenuElementsButton* GetButton(int id) const;
    void SetHeaderText(const Phrase& text);
    void SetCancelButtonCallback(std::function<void()> action) { cancelButton->SetClickAction(std::move(action)); }

private:
    /// The first entry is what most players want, and stands out.
    TemplatePtr firstButtonTemplate, buttonTemplate;
    Ref<SceneObject> playMenuButtonParent;
    Ref<Label> playMenuHeader;
    Ref<KVNSkribButton> cancelButton;

    std::vector<Ref<VYKPlayMenuElementsButton>> allButtons;
};
