/*
 * Checks how KVNCustomerServiceManager counts unread replies, what it tells the support library
 * about the player, and the email it writes instead. The fixture registers itself as event handler
 * and adds every callback to one text, so a comparison covers the order of the events as well as
 * their number. Answers need a moment to arrive, and reading the text therefore lets the game run
 * first.
 */
#include "Matchers.h"
#include "engine/files/Settings.h"
#include "services/ServicesPlayer.h"
#include "services/support/KVNCustomerServiceManager.h"

using namespace std::chrono_literals;

namespace
{
struct Support : ServicesPlayer, KVNICustomerServiceEventHandler, Referable
{
    static KVNCustomerServiceManager& support() { return *KVNCustomerServiceManager::instance(); }

    void HandleOnCustomerServiceResponseReceived(int count) override { heard += FormatText("new {0}; ", count); }
    void HandleOnUnreadMessageCountFetched(int count) override { heard += FormatText("fetched {0}; ", count); }
    void HandleCustomerServiceSessionBegan() override { heard += "began; "; }
    void Ask()
    {
        support().GetUnreadMessagesCount([this](int count) { heard += FormatText("answer {0}; ", count); });
    }
    std::string Heard()
    {
        robot->Wait(0.1f);
        return std::exchange(heard, {});
    }
    std::string WhatTheFaqIsTold()
    {
        support().ShowFaqs();
        // Of the recorded calls the last one is the opening of the screen, with all the data
        // handed over.
        return calls->TakeFrom("Support").back();
    }

    std::string heard;
};
}  // namespace

TEST_F(Support, AnswersEachQuestionOnceAndAnnouncesOnlyNewReplies)
{
    Start();
    support().SetEventHandler(this);
    phone.unreadSupportReplies = 2;
    Ask(), Ask();
    EXPECT_EQ(heard, "");
    // Both questions get their answer, but the same two replies are announced as new only once.
    EXPECT_EQ(Heard(), "answer 2; answer 2; new 2; ");

    Ask();
    // Arrives before the library's own reply and answers the open question with 0, since "many" is
    // no number.
    support().HandleSupportEvent(std::string(SupportSdk::UNREAD_COUNT_EVENT), {{{"count", std::string("many")}}});
    EXPECT_EQ(Heard(), "answer 0; ") << "nonsense doesn't make the 2 that follows it new";

    support().AddSupportSessionEndedListener([this] { heard += "ended; "; });
    support().ContactUs();
    support().ShowFaqPage("12");
    Ask();
    EXPECT_EQ(Heard(), "began; ended; began; answer 0; ");

    Ask();
    // Text that isn't a number counts as 0 here too, yet it still settles the open question.
    support().didReceiveUnreadMessagesCount("x");
    support().didReceiveInAppNotificationCount("3");
    EXPECT_EQ(Heard(), "answer 0; fetched 0; new 3; ");
}

TEST_F(Support, AnswersNoneWhenItsLibraryIsNotInstalled)
{
    ConsoleWatch::ExpectError("KVNCustomerServiceManager needs app id");
    Settings::Replace("supportAppID", "");
    phone.unreadSupportReplies = 2;
    Start();
    Ask();
    // The question isn't left open: it gets 0, although two replies are waiting on the phone.
    EXPECT_EQ(Heard(), "answer 0; ");
}

TEST_F(Support, IsToldHowThingsStandWhenAScreenOpens)
{
    phone.language = "de_AT";
    Start();
    // One hour short of seven days, so the player still counts as new; at 169 hours the tag is
    // gone. The start before this one sets the day of installation.
    Start(167h);
    ConsoleWatch::ExpectError("out of order");
    // An entry that throws is reported and left out, and the others are still sent.
    support().RegisterMetaData({{"Broken", []() -> int { throw std::runtime_error("out of order"); }}});
    support().UpdateMetaData(KVNSupportMetaDataEntry{"Store", [] { return std::string("Corner shop"); }});
    const std::string told = WhatTheFaqIsTold();
    for (const char* fact : {"enableContactUs=ALWAYS", ".Screen Resolution=720 x 1280", ".Density=2,00",
             ".System Language=German", ".tags=android,new user", ".Current Board ID=N/A", ".Environment=Prod ",
             ".Last Ad Networks=", ".Store=Corner shop"})
        EXPECT_THAT(told, HasSubstr(fact));
    EXPECT_THAT(told, Not(HasSubstr("Broken")));

    Start(169h);
    // The space after android ends the value and so rules out a second tag.
    EXPECT_THAT(WhatTheFaqIsTold(), HasSubstr(".tags=android "));
}

TEST_F(Support, WritesAnEmailThatNoValueCanAddHeadersTo)
{
    Start();
    support().RegisterMetaData({{"a note", [] { return std::string("&cc=x@y.example"); }}});
    support().ComposeCustomerServiceEmail();
    // The ampersand and the equals sign arrive as %26 and %3D, so the value stays inside the body
    // instead of adding a cc field.
    EXPECT_THAT(
        opened, ElementsAre(StartsWith("mailto:support@zentrova.example?subject=Bed%20Full%20of%20Cats%20Support"
                                       "&body=a%20note%20%3A%20%26cc%3Dx%40y.example%0AAdwarden")));
}
