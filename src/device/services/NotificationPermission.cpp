/*
 * Works out the permission from `Phone`, the system's level, the remembered answer and the open
 * dialog, in that order. `Request` opens the dialog and `AnswerDialog` stores the answer a frame
 * later; in between, `status` is `RequestPending`.
 */
#include "device/services/NotificationPermission.h"

#include "device/AndroidBuild.h"
#include "device/services/RecordSink.h"
#include "engine/Engine.h"

namespace
{
constexpr int FIRST_LEVEL_THAT_ASKS = 33;
constexpr const char* ANSWER_KEY = "Notifications.isAllowed";

struct PermissionDialog
{
    bool isOpen = false;
};

PermissionDialog& dialog()
{
    return Engine::instance().Service<PermissionDialog>();
}

void Remember(bool isAllowed)
{
    Preferences& preferences = Engine::instance().preferences();
    preferences.SetInt(ANSWER_KEY, isAllowed);
    Engine::instance().fileWorker().Do([&preferences] { preferences.Flush(); });
}

void AnswerDialog()
{
    // Only `WillGrant` is stored as a yes; any other choice at this moment is a no.
    Remember(Phone::instance().notifications == SimulatedNotifications::WillGrant);
    dialog().isOpen = false;
}
}  // namespace

NotificationPermission::Status NotificationPermission::status()
{
    using enum SimulatedNotifications;
    const SimulatedNotifications player = Phone::instance().notifications;
    if (player == Refused || player == Absent)
        return Status::Denied;
    // Level 32 allows without asking, level 33 goes on to the stored answer. `Refused` and
    // `Absent` were handled before, so they deny on old systems too.
    if (player == Granted || AndroidBuild::SDK_INT() < FIRST_LEVEL_THAT_ASKS)
        return Status::Allowed;

    const Preferences& preferences = Engine::instance().preferences();
    if (preferences.HasKey(ANSWER_KEY))
        return preferences.GetInt(ANSWER_KEY) ? Status::Allowed : Status::Denied;
    return dialog().isOpen ? Status::RequestPending : Status::NotRequested;
}

void NotificationPermission::Request()
{
    RecordCall("Notifications", "requestPermission");
    // The call is recorded even when no dialog opens. A pending or remembered answer ends it here,
    // so there is never a second dialog.
    if (status() != Status::NotRequested)
        return;
    dialog().isOpen = true;
    Engine::instance().CallNextFrame(AnswerDialog);
}

void NotificationPermission::ChangeInSettings()
{
    if (Phone::instance().notifications != SimulatedNotifications::Refused)
        Remember(true);
}
