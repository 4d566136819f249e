#pragma once

#include <memory>

#include "presentation/controls/KVNButton.h"

class KVNTimerBase;

/// A button that does something else when the finger stays on it.
class KVNLongPressButton : public KVNButton
{
public:
    static void DeclareFields(FieldList& fields);

    UIEvent<> onLongPress;

    void DoPointerDown(const PointerEvent& event) override;
    void DoPointerUp(const PointerEvent& event) override;
    void DoPointerExit(const PointerEvent& event) override;
    void DoPointerClick(const PointerEvent& event) override;
    void DoDisable() override;

private:
    void LongPress();
    void StartTimer(float seconds, std::function<void()> onComplete);
    void StopTimer();

    float longPressTime = 0.75f;
    /// A click so soon after the long press was its end, not one of its own.
    float longPressTimeout = 0.1f;
    bool timedOut = false;
    std::shared_ptr<KVNTimerBase> timer;
};
