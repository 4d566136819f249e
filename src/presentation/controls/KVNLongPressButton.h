#pragma once

#include <memory>

#include "presentation/controls/KVNButton.h"

class KVNTimerBase;

/// A button that does something else when the finger stays on it. A press that was long never clicks.
class KVNLongPressButton : public KVNButton
{
public:
    static void DeclareFields(FieldList& fields);

    UIEvent<> onLongPress;
    /// Off, a press is a click however long it takes.
    bool waitsForLongPress = true;

    void DoPointerDown(const PointerEvent& event) override;
    void DoPointerUp(const PointerEvent& event) override;
    void DoPointerExit(const PointerEvent& event) override;
    void DoPointerClick(const PointerEvent& event) override;
    void DoDisable() override;

private:
    void LongPress();
    void StopTimer();

    float longPressTime = 0.75f;
    /// The present press, or the last one, was long.
    bool timedOut = false;
    std::shared_ptr<KVNTimerBase> timer;
};
