/*
 * Sorts the parameters of a launch URL into links, queues those that a configured handler wants,
 * and offers them to the handlers when a fitting moment comes. OnLinkReceived fills pendingLinks
 * and OnLinkReady chooses the first moment: at once before the first update, a frame timer later
 * on. A closed view gives another occasion, and outside callers may name theirs through
 * AttemptHandleLink. A link leaves the queue when its handler reports success, at most one in each
 * pass.
 */
#include "services/links/KVNLinkManager.h"

#include <algorithm>

#include "analytics/KVNAnalyticsManager.h"
#include "core/app/KVNAppManager.h"
#include "engine/basics/Guard.h"
#include "engine/data/Fields.h"
#include "presentation/screens/KVNUIManager.h"
#include "presentation/timers/KVNTimerManager.h"
#include "services/links/LinkReceivedEvent.h"

REGISTER_COMPONENT(KVNLinkManager);

namespace
{
constexpr std::string_view SOURCE_KEY = "source";
}

void KVNLinkManager::LinkConfig::DeclareFields(FieldList& fields)
{
    fields.Add("linkHandler", &LinkConfig::linkHandler);
    fields.Add("handledLink", &LinkConfig::handledLink);
    fields.Add("handledContexts", &LinkConfig::handledContexts);
}

void KVNLinkManager::DeclareFields(FieldList& fields)
{
    fields.Add("linkHandlers", &KVNLinkManager::linkHandlers);
}

// Without an app manager neither branch runs: initialized stays false, and links are tried under
// BeforeDoFirstUpdate.
void KVNLinkManager::DoStart()
{
    const auto app = KVNAppManager::instance();
    if (app && app->FirstUpdatePerformed())  // it came with a later scene
        DoFirstUpdate();
    else if (app)
        app->onFirstUpdateFinished.Subscribe(this, &KVNLinkManager::DoFirstUpdate);
}

void KVNLinkManager::DoFirstUpdate()
{
    KVNUIManager::instance()->OnViewDismissed.Subscribe(this, &KVNLinkManager::OnViewDismissed);
    initialized = true;
}

// The result tells that something new was queued, not that it was followed. A URL whose links all
// wait already gives false.
bool KVNLinkManager::OnLinkReceived(const std::string& launchUrl)
{
    const std::vector<std::string> pairs = GetLinkParamPairs(launchUrl);
    const std::string source = GetLinkSource(pairs);
    bool isAnyWanted = false;
    for (const LinkConfig& config : linkHandlers)
        for (const std::string& pair : pairs)
        {
            const auto [link, param] = GetSplitLink(pair);
            // A link waits once for each pair of name and parameter. Where two entries name the
            // same link, the earlier one gets it, since the later one finds it pending.
            if (!config.linkHandler || config.handledLink != link || IsLinkPending(link, param))
                continue;
            pendingLinks.push_back({config.linkHandler, config.handledContexts, link, param});
            if (const auto analytics = KVNAnalyticsManager::instance())
                analytics->LogEvent(std::make_shared<LinkReceivedEvent>(link, param, source));
            isAnyWanted = true;
        }
    if (isAnyWanted)
        OnLinkReady();
    return isAnyWanted;
}

void KVNLinkManager::OnLinkReady()
{
    // Before the first update the handlers are asked inside this call, while there is still time
    // to act ahead of startup. Afterwards the timer lets OnLinkReceived return first.
    if (!initialized)
        AttemptHandleLink(HandlingContext::BeforeDoFirstUpdate);
    else
        KVNTimerManager::instance()->StartFrameTimer(
            1, WhileAlive(this, [this] { AttemptHandleLink(HandlingContext::LinkReceived); }));
}

bool KVNLinkManager::AttemptHandleLink(HandlingContext context)
{
    // A handler may cause another call of this method while it runs. That inner call returns false
    // here, so nothing is erased under the loop of the outer one.
    if (std::exchange(handlingLink, true))
        return false;
    bool isHandled = false;
    // A handler may bring new links, which join at the end.
    for (std::size_t index = 0; index < pendingLinks.size() && !isHandled; ++index)
    {
        // A copy, because a link that joins during the call can move the vector's storage and
        // leave a reference dangling.
        const PendingLink pending = pendingLinks[index];
        // Contexts of AfterStartupPrompts and LinkReceived make 4 | 16 = 20: LinkReceived passes,
        // as 20 & 16 is 16, while ViewDismissed fails, as 20 & 8 is 0. A link passed over stays
        // queued.
        if (!Includes(pending.contexts, context) || !pending.handler)
            continue;
        Guarded("A link handler",
            [&] { isHandled = pending.handler->AttemptHandleLink(pending.link, pending.param, context); });
        // The index still fits, as new links join behind it and no other call can erase meanwhile.
        if (isHandled)
            pendingLinks.erase(pendingLinks.begin() + static_cast<std::ptrdiff_t>(index));
    }
    handlingLink = false;
    return isHandled;
}

bool KVNLinkManager::IsLinkPending(std::string_view link, std::string_view linkParams) const
{
    return std::ranges::any_of(
        pendingLinks, [&](const PendingLink& pending) { return pending.link == link && pending.param == linkParams; });
}

std::vector<std::string> KVNLinkManager::GetLinkParamPairs(std::string_view launchUrl)
{
    std::vector<std::string> pairs;
    const std::size_t mark = launchUrl.find('?');
    if (mark == launchUrl.npos || mark + 1 == launchUrl.size())
        return pairs;
    for (std::size_t start = mark + 1; start <= launchUrl.size();)
    {
        // After the last '&' find gives npos, the largest value, so min falls back to the end of
        // the URL.
        const std::size_t end = std::min(launchUrl.find('&', start), launchUrl.size());
        pairs.emplace_back(launchUrl.substr(start, end - start));
        start = end + 1;
    }
    return pairs;
}

std::pair<std::string, std::string> KVNLinkManager::GetSplitLink(std::string_view linkParamPair)
{
    const std::size_t middle = linkParamPair.find('=');
    // So "shop", "=cats" and "shop=" each come back whole with an empty parameter. Just the first
    // '=' splits: "a=b=c" gives "a" and "b=c".
    if (middle == linkParamPair.npos || middle == 0 || middle + 1 == linkParamPair.size())
        return {std::string(linkParamPair), ""};
    return {std::string(linkParamPair.substr(0, middle)), std::string(linkParamPair.substr(middle + 1))};
}

std::string KVNLinkManager::GetLinkSource(const std::vector<std::string>& pairs)
{
    // The first "source" counts, and without one the source is empty.
    for (const std::string& pair : pairs)
        if (auto [link, param] = GetSplitLink(pair); link == SOURCE_KEY)
            return param;
    return {};
}
