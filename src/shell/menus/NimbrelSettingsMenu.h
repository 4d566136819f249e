#pragma once

#include "standard/lists/VYKListViewEntryModels.h"

/// The rows of the settings menu. They read and change `NimbrelUserSettings`, and tell whom it concerns at once.
namespace NimbrelSettingsMenu
{
VYKListViewEntries GetSettingsMenuEntries();
}
