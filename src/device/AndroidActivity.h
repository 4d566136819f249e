#pragma once

/// The running activity.
namespace AndroidActivity
{
/// Out of sight, but still running.
void moveTaskToBack();
}  // namespace AndroidActivity
