#pragma once

#include "standard/lists/VYKListViewEntryModels.h"

/// The rows of the statistics screen. They read their figures whenever they are shown.
VYKListViewEntries GetListViewEntriesForStatisticsMenu();
