#pragma once

#include <string>

/// What the start of a program asks of weekly events. A game that has them names their manager among its further ones.
class VYKIWeeklyEvents
{
public:
    virtual ~VYKIWeeklyEvents() = default;

    virtual bool IsFeatureEnabled() const = 0;

    // Each answers whether it was shown.
    virtual bool AttemptToShowStartupPrompt() = 0;
    virtual bool AttemptToShowEndEventPrompt() = 0;
    virtual bool AttemptToShowWeeklyEventsEndingSoonPopup() = 0;

    /// From a link of support: the badges that a player had lost.
    virtual void AttemptBadgeCollectionRestoreFromUrl(
        const std::string& restoreParam, const std::string& restoreHash) = 0;
};
