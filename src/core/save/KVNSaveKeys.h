#pragma once

// What the preferences keep of the saves.

/// The file written last. A loaded save names the file that it came from by the same key.
constexpr const char* LAST_SAVE_FILE_KEY = "KVN_LastSaveFile";
/// "FileSave" or "VessaPrefbookSave".
constexpr const char* LAST_SAVE_METHOD_KEY = "KVN_LastSaveMethod";
/// The save itself when no file could be written.
constexpr const char* SAVE_IN_PREFERENCES_KEY = "PrefbookStorage";
