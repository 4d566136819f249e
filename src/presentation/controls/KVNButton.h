#pragma once

#include <vector>

#include "engine/controls/Button.h"
#include "engine/text/Label.h"
#include "presentation/controls/PressMotion.h"

/// A button with a text. It gives way under the finger.
class KVNButton : public Button
{
public:
    KVNButton() { sound = {"defaultButtonTapSound"}; }
    static void DeclareFields(FieldList& fields);

    Ref<Label> label;

protected:
    void DoStateTransition(SelectionState state, bool instant) override;

private:
    PressMotion motion;
};

/// A button whose state more than one graphic shows.
class KVNSkribButton : public KVNButton
{
public:
    static void DeclareFields(FieldList& fields);

    struct TransitionTarget
    {
        static void DeclareFields(FieldList& fields);

        Ref<Graphic> graphic;
        ColorBlock colors;
    };
    std::vector<TransitionTarget> additionalTransitionTargets;

protected:
    void DoStateTransition(SelectionState state, bool instant) override;
};

/// A button that also tells when a press begins, and when it ends on the button or by leaving it.
class KVNPressReleaseSkribButton : public KVNSkribButton
{
public:
    static void DeclareFields(FieldList& fields);

    UIEvent<> onPress, onRelease;

    void DoPointerDown(const PointerEvent& event) override;
    void DoPointerUp(const PointerEvent& event) override;
    void DoPointerExit(const PointerEvent& event) override;

private:
    void EndPress();

    bool isPressed = false;
};
