#pragma once

#include <string>

/// The running activity.
namespace AndroidActivity
{
/// Out of sight, but still running.
void moveTaskToBack();
/// Opens another app in a task of its own. False when it is not on the phone.
bool startActivity(const std::string& packageName);
/// Where the system wants the program's files; may be empty.
std::string getFilesDir();
}  // namespace AndroidActivity
