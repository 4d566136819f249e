#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/app/KVNSingletonBehaviour.h"
#include "services/links/KVNILinkHandler.h"

/// Takes the links that open the game or reach it while it runs, and keeps each until the handler for it finds the time
/// right. In "game://launch?shop=cats&source=mail" it sees the links "shop" and "source".
///
/// The scene names the handlers.
class KVNLinkManager : public KVNSingletonBehaviour<KVNLinkManager>
{
public:
    static void DeclareFields(FieldList& fields);

    struct LinkConfig
    {
        static void DeclareFields(FieldList& fields);

        Ref<KVNILinkHandler> linkHandler;
        std::string handledLink;
        HandlingContext handledContexts{};
    };

    /// True when a handler wants something of it.
    bool OnLinkReceived(const std::string& launchUrl);
    /// Offers the waiting links to their handlers, the oldest first, until one follows his.
    virtual bool AttemptHandleLink(HandlingContext context);
    bool IsLinkPending(std::string_view link, std::string_view linkParams) const;

    // The parts of a link, for handlers with links inside
    static std::vector<std::string> GetLinkParamPairs(std::string_view launchUrl);
    /// "shop=cats" gives "shop" and "cats"; whatever isn't made so gives the whole and nothing.
    static std::pair<std::string, std::string> GetSplitLink(std::string_view linkParamPair);
    /// Who has spread the link, as the link says.
    static std::string GetLinkSource(const std::vector<std::string>& pairs);

    void DoStart() override;

protected:
    virtual void OnLinkReady();
    virtual void OnViewDismissed() { AttemptHandleLink(HandlingContext::ViewDismissed); }

private:
    struct PendingLink
    {
        Ref<KVNILinkHandler> handler;
        HandlingContext contexts;
        std::string link, param;
    };

    void DoFirstUpdate();

    std::vector<LinkConfig> linkHandlers;
    std::vector<PendingLink> pendingLinks;
    bool initialized = false;
    bool handlingLink = false;
};
