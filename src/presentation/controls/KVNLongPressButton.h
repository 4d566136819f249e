#pragma once

#include <memory>
#include <utility>

#include "presentation/controls/KVNButton.h"
#include "presentation/timers/KVNTimers.h"

/// A button that does something else when the finger stays on it. A press that was long never clicks.
template <class ButtonType>
class KVNLongPress : public ButtonType
{
public:
    static void DeclareFields(FieldList& fields);

    UIEvent<> onLongPress;
    /// Off, a press is a click however long it takes.
    bool waitsForLongPress = true;

    void DoPointerDown(const PointerEvent& event) override
    {
        ButtonType::DoPointerDown(event);
        StopTimer();
        timedOut = false;
        if (!this->IsUsable() || !waitsForLongPress)
            return;
        timer = std::make_shared<KVNCountdownTimer>(longPressTime, [this] { LongPress(); });
        timer->Start();
    }
    void DoPointerUp(const PointerEvent& event) override
    {
        ButtonType::DoPointerUp(event);
        StopTimer();
    }
    void DoPointerExit(const PointerEvent& event) override
    {
        ButtonType::DoPointerExit(event);
        if (IsPressOverAfter(event))
            StopTimer();
    }
    void DoPointerClick(const PointerEvent& event) override
    {
        if (!timedOut)
            ButtonType::DoPointerClick(event);
    }
    void DoDisable() override
    {
        ButtonType::DoDisable();
        StopTimer();
    }

protected:
    /// The finger is no longer above the button.
    virtual bool IsPressOverAfter(const PointerEvent& /*exit*/) const { return true; }

private:
    void LongPress()
    {
        if (!this->IsUsable())
            return;  // forbidden meanwhile
        timedOut = true;
        onLongPress.Trigger();
    }
    void StopTimer()
    {
        if (const auto stopped = std::exchange(timer, nullptr))
            stopped->Stop();
    }

    float longPressTime = 0.75f;
    /// The present press, or the last one, was long.
    bool timedOut = false;
    std::shared_ptr<KVNTimerBase> timer;
};

class KVNLongPressButton : public KVNLongPress<KVNButton>
{
};

/// A button for long presses that may move away under a finger that lies still: the press goes on.
class KVNLongPressSkribButton : public KVNLongPress<KVNSkribButton>
{
private:
    bool IsPressOverAfter(const PointerEvent& exit) const override { return exit.movement != Vector2(0); }
};
