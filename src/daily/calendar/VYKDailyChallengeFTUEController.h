#pragma once

#include "standard/help/VYKPaginatedPopupController.h"

/// The pages that explain the daily challenges. What they show is all in the screen's files.
class VYKDailyChallengeFTUEController : public VYKPaginatedPopupController
{
};
