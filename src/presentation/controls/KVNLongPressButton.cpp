#include "presentation/controls/KVNLongPressButton.h"

#include <utility>

#include "presentation/timers/KVNTimers.h"

REGISTER_COMPONENT(KVNLongPressButton);

void KVNLongPressButton::DeclareFields(FieldList& fields)
{
    KVNButton::DeclareFields(fields);
    fields.Add("onLongPress", &KVNLongPressButton::onLongPress);
    fields.Add("longPressTime", &KVNLongPressButton::longPressTime);
}

void KVNLongPressButton::DoPointerDown(const PointerEvent& event)
{
    KVNButton::DoPointerDown(event);
    StopTimer();
    timedOut = false;
    if (!IsUsable() || !waitsForLongPress)
        return;
    timer = std::make_shared<KVNCountdownTimer>(longPressTime, [this] { LongPress(); });
    timer->Start();
}

void KVNLongPressButton::LongPress()
{
    timedOut = true;
    onLongPress.Trigger();
}

void KVNLongPressButton::DoPointerUp(const PointerEvent& event)
{
    KVNButton::DoPointerUp(event);
    StopTimer();
}

void KVNLongPressButton::DoPointerExit(const PointerEvent& event)
{
    KVNButton::DoPointerExit(event);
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
}

void KVNLongPressButton::StopTimer()
{
    if (const auto stopped = std::exchange(timer, nullptr))
        stopped->Stop();
}
