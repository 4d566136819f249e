#pragma once

/// The system's permission to post notifications, simulated. Older systems give it without asking; newer ones ask the
/// player once and remember the answer. `Phone::notifications` says what the player does.
namespace NotificationPermission
{
enum class Status
{
    NotRequested,
    RequestPending,
    Allowed,
    Denied
};

Status status();
/// Opens the system's dialog unless the player has decided. The answer shows in `status` in a later frame.
void Request();
/// The player gives it on the settings page, unless they refuse it there too.
void ChangeInSettings();
}  // namespace NotificationPermission
