/*
 * Takes the tracking popup through the app's own box and then the system's prompt, and lets each
 * callback add to one string, so that a wrong order fails as surely as a missing call. The test
 * plays the system's part itself: it sets the advertising id and fires the completion.
 */
#include "ads/library/Adwarden.h"
#include "core/phone/KVNUserDeviceInfo.h"
#include "core/save/KVNDictionaryStorage.h"
#include "services/ServicesPlayer.h"
#include "services/prompts/VYKUserTrackingPopup.h"

using TrackingPopup = ServicesPlayer;

TEST_F(TrackingPopup, ShowsNothingByItselfButCanLeadThroughTheSystemsPrompt)
{
    phone.ads.parameters["UserTrackingPrePopupBody"] = "May we?";
    Start();
    std::string story;
    VYKUserTrackingPopup popup;
    popup.onPrePopupClicked.AddListener([&] { story += "clicked "; });
    popup.onPopupComplete.AddListener([&] { story += KVNUserDeviceInfo::instance().deviceAdvertisingId(); });
    EXPECT_FALSE(popup.AttemptToShow([&] { story += "dismissed "; }, /*shouldShowPrePopup*/ true));
    EXPECT_FALSE(robot->Sees("messageBox"));

    EXPECT_EQ(popup.GetPrePopupBody(), "May we?");
    popup.ShowPrePopup();
    robot->Wait(1);
    robot->PressBack();
    robot->Wait(1);
    robot->Tap("messageBox/button1");
    robot->Wait(1);
    popup.ShowPopup();
    // Nothing has completed yet: the remaining callbacks must wait for the system's answer, which
    // is fired below.
    EXPECT_EQ(story, "clicked ");

    phone.advertisingId = "fresh";
    Adwarden::fireTrackingPopupComplete();
    robot->Wait(0.1f);
    EXPECT_EQ(story, "clicked dismissed fresh");
    KVNDictionaryStorage save;
    popup.SaveMyData(save);
    EXPECT_TRUE(save.GetBool("UserTrackingPrePopupShown", false));
}
