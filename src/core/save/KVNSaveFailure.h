#pragma once

#include <exception>
#include <string>

#include "core/flow/KVNEvent.h"

/// A save that could not be written or read, from whatever thread: developers are told at once, the game in the next
/// frame.
namespace KVNSaveFailure
{
void Log(const std::string& type, const std::string& description, const std::exception* problem = nullptr);

/// The type, "FileSaveException", and the description, which may leave the device.
KVNEvent<std::string, std::string>& onSaveLoadFailure();
}  // namespace KVNSaveFailure
