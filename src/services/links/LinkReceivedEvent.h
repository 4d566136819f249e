/*
 * Carries a link's name, parameter and source to analytics as one "DeepLinkLaunched" event.
 * KVNLinkManager logs it when it queues the link, before a handler has followed it.
 */
#pragma once

#include "analytics/events/KVNEventBases.h"

/// A link that a handler has accepted.
class LinkReceivedEvent : public KVNTdDetailsEvent
{
public:
    LinkReceivedEvent(const std::string& linkDestination, const std::string& linkParams, const std::string& linkSource)
        : KVNTdDetailsEvent("DeepLinkLaunched")
    {
        ownColumns.Set("parameter_deep_link_destination", linkDestination);
        ownColumns.Set("parameter_deep_link_content", linkParams);
        ownColumns.Set("parameter_deep_link_source", linkSource);
    }
};
