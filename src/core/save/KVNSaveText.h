#pragma once

#include <string>
#include <string_view>

#include "core/save/KVNDictionaryStorage.h"

// The whole store as one text: "lives : 9 : System.Int32 ; name : Mia : System.String".

/// A text that is no longer wanted lends its memory, which matters once it is long.
std::string Serialize(const KVNDictionaryStorage::Entries& entries, std::string buffer = {});
/// A piece that is no entry is left out and described among the problems. Throws `std::invalid_argument` when a value
/// doesn't fit its type or a key comes twice.
KVNDictionaryStorage::Entries Deserialize(std::string_view text, std::vector<std::string>& problems);
