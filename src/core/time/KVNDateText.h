#pragma once

#include <optional>
#include <string_view>

#include "core/time/KVNDateTime.h"

/// A date as servers write it: "2026-12-17T10:00:00.5Z", "2026-12-17 10:00+01:00", "12/17/2026 10:00:00", or only the
/// day. One with "Z" or an offset comes in the player's local time, any other as it is written. Nothing when it can't
/// be read.
std::optional<KVNDateTime> ParseDateTime(std::string_view text);
