/*
 * Checks how a KVNLinkManager takes a link apart and passes its parameters to the handlers
 * registered for them. Shop stands in for a handler: it logs each attempt with its context and
 * accepts or refuses by a static switch. The tests follow a link from its arrival through a
 * refusal to a later attempt, so the order of frames and events matters throughout.
 */
#include "OwnAssets.h"
#include "core/app/KVNAppManager.h"
#include "presentation/screens/KVNUIManager.h"
#include "services/ServicesPlayer.h"
#include "services/links/KVNLinkManager.h"

namespace
{
/// Follows a link once it is in the mood for it.
struct Shop : Component, KVNILinkHandler
{
    static void DeclareFields(FieldList&) {}
    bool AttemptHandleLink(const std::string& link, const std::string& linkParams, HandlingContext context) override
    {
        // Logged before the throw below, so an attempt that fails leaves its trace too.
        log += link + "=" + linkParams + " " + std::string(NameOf(context)) + (isOpen ? "! " : "? ");
        if (linkParams == "fire")
            throw std::runtime_error("The shop burns");
        return isOpen;
    }

    static inline std::string log;
    static inline bool isOpen = true;
};

struct Links : ServicesPlayer, ChangedAssets
{
    // Opens the scenes without letting a frame pass, unlike Start, so that a test can still send a
    // link before the first update. The game's own manager has to go before links.xml brings the
    // one that instance() then finds.
    Links()
    {
        Shop::log.clear();
        Shop::isOpen = true;
        Write("links.xml", R"(
            <object name="links">
                <Shop/>
                <KVNLinkManager>
                    <linkHandlers>
                        <link handledLink="nobody"/>
                        <link linkHandler="." handledLink="shop"
                            handledContexts="BeforeDoFirstUpdate LinkReceived ViewDismissed"/>
                    </linkHandlers>
                </KVNLinkManager>
            </object>)");
        robot.emplace("small-phone");
        robot->Open("scenes/main.xml");
        manager().object().Detach(manager());  // the game's own, which has no handlers
        robot->Open("links.xml");
    }

    static KVNLinkManager& manager() { return *KVNLinkManager::instance(); }
};
}  // namespace

REGISTER_COMPONENT(Shop);

TEST_F(Links, WaitForTheirHandler)
{
    // The parameter given twice reaches the shop once, and source isn't passed on to it.
    EXPECT_TRUE(manager().OnLinkReceived("game://launch?shop=cats&shop=cats&source=mail"));
    EXPECT_EQ(std::exchange(Shop::log, ""), "shop=cats BeforeDoFirstUpdate! ");

    robot->Wait(0.2f);
    Shop::isOpen = false;
    robot->engine.application().onDeepLinkActivated.Trigger("game://launch?shop=dogs&nobody=1");
    // Only the address with launch is followed; birds never turn up in the log.
    robot->engine.application().onDeepLinkActivated.Trigger("game://elsewhere?shop=birds");
    EXPECT_EQ(Shop::log, "") << "in the next frame";
    robot->Wait(0.1f);
    EXPECT_EQ(std::exchange(Shop::log, ""), "shop=dogs LinkReceived? ");
    // A refused link stays pending, and a second copy of it is turned away with false.
    EXPECT_TRUE(manager().IsLinkPending("shop", "dogs"));
    EXPECT_FALSE(manager().OnLinkReceived("game://launch?shop=dogs")) << "it waits already";

    Shop::isOpen = true;
    KVNUIManager::instance()->OnViewDismissed.Trigger();
    // The first dismissal has delivered the link, so the second finds nothing to hand over.
    KVNUIManager::instance()->OnViewDismissed.Trigger();
    EXPECT_EQ(std::exchange(Shop::log, ""), "shop=dogs ViewDismissed! ");

    ConsoleWatch::ExpectError("The shop burns");
    manager().OnLinkReceived("game://launch?shop=fire&shop=cats");
    robot->Wait(0.1f);
    EXPECT_EQ(Shop::log, "shop=fire LinkReceived! shop=cats LinkReceived! ") << "one that fails holds up no other";
}

TEST_F(Links, AreFollowedAlsoByAManagerOfALaterScene)
{
    robot->Wait(0.1f);
    manager().object().Destroy();
    robot->Wait(0.1f);
    robot->Open("links.xml");
    robot->Wait(0.1f);
    manager().OnLinkReceived("game://launch?shop=cats");
    robot->Wait(0.1f);
    // A single entry: the manager that was destroyed doesn't answer along with the new one.
    EXPECT_EQ(Shop::log, "shop=cats LinkReceived! ");
}

TEST_F(Links, AreTakenApart)
{
    using Pair = std::pair<std::string, std::string>;
    // An empty piece between two separators is kept, but a link with nothing after the question
    // mark gives no pieces at all.
    EXPECT_EQ(KVNLinkManager::GetLinkParamPairs("game://launch?a=1&&b"), (std::vector<std::string>{"a=1", "", "b"}));
    EXPECT_TRUE(KVNLinkManager::GetLinkParamPairs("game://launch?").empty());
    // The split is at the first equals sign. If either side of it would be empty, the whole text
    // becomes the first part.
    for (const auto& [text, parts] : {std::pair("a=b=c", Pair("a", "b=c")), {"key=", {"key=", ""}}, {"=v", {"=v", ""}}})
        EXPECT_EQ(KVNLinkManager::GetSplitLink(text), parts);
    EXPECT_EQ(KVNLinkManager::GetLinkSource({"a=1", "source=mail"}), "mail");
}
