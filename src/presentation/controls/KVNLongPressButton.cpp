#include "presentation/controls/KVNLongPressButton.h"

#include <utility>

#include "presentation/timers/KVNTimers.h"

REGISTER_COMPONENT(KVNLongPressButton);

void KVNLongPressButton::DeclareFields(FieldList& fields)
{
    KVNButton::DeclareFields(fields);
    fields.Add("onLongPress", &KVNLongPressButton::onLongPress);
    fields.Add("longPressTime", &KVNLongPressButton::longPressTime);
    fields.Add("longPressTimeout", &KVNLongPressButton::longPressTimeout);
}

void KVNLongPressButton::DoPointerDown(const PointerEvent& event)
{
    if (timedOut)
        return;
    KVNButton::DoPointerDown(event);
    if (IsUsable())
        StartTimer(longPressTime, [this] { LongPress(); });
}

void KVNLongPressButton::LongPress()
{
    timedOut = true;
    StartTimer(longPressTimeout, [this] { timedOut = false; });
    onLongPress.Trigger();
}

void KVNLongPressButton::DoPointerUp(const PointerEvent& event)
{
    KVNButton::DoPointerUp(event);
    if (!timedOut)
        StopTimer();
}

void KVNLongPressButton::DoPointerExit(const PointerEvent& event)
{
    KVNButton::DoPointerExit(event);
    if (!timedOut)
        StopTimer();
}

void KVNLongPressButton::DoPointerClick(const PointerEvent& event)
{
    if (!timedOut)
        KVNButton::DoPointerClick(event);
}

void KVNLongPressButton::DoDisable()
{
    KVNButton::DoDisable();
    StopTimer();
    timedOut = false;
}

void KVNLongPressButton::StartTimer(float seconds, std::function<void()> onComplete)
{
    StopTimer();
    timer = std::make_shared<KVNCountdownTimer>(seconds, std::move(onComplete));
    timer->Start();
}

void KVNLongPressButton::StopTimer()
{
    if (const auto stopped = std::exchange(timer, nullptr))
        stopped->Stop();
}
