/*
 * Checks how ad parameters reach the game from the ad library, its lite reader and a shipped file,
 * and who is told when they are ready. The scenario on the simulated phone decides what arrives
 * and when, and time passes only through Wait, so the tests can look just before and just after
 * the arrival. Whatever the source, a value that can't be read must give the caller's default. The
 * fuzz test feeds damaged texts to the parsers behind these paths.
 */
#include <thread>

#include "Fuzz.h"
#include "Matchers.h"
#include "OwnAssets.h"
#include "ads/WithAds.h"
#include "ads/config/KVNAdParamsProviders.h"
#include "ads/library/Adwarden.h"

using RemoteConfiguration = WithAds;

namespace
{
// Besides plain values it holds some that fit no getter: 4294967296 is 2 to the power of 32 and
// too large for a 32-bit int, "mixed" has a number among its strings, and "nothing" is null.
constexpr const char* PARAMETERS = R"({"Params":{"number":5,"text":"12","flag":true,"list":["a","b\""],
    "fraction":2.5,"huge":4294967296,"mixed":["a",1],"nothing":null}})";

struct Reader : Referable
{
    void OnReady() { ++timesTold; }

    int timesTold = 0;
};

// The provider must have its parameters already. For the keys in the loop each getter has to
// return the given default, or an empty array, whether the value is unsuitable or the key isn't
// there at all.
void ExpectParametersIn(const KVNAdParamsProvider& provider)
{
    EXPECT_TRUE(provider.adParamsReceived());
    EXPECT_EQ(provider.GetInt("number"), 5);
    EXPECT_EQ(provider.GetString("text"), "12");
    EXPECT_TRUE(provider.GetBool("flag"));
    EXPECT_THAT(provider.GetArray("list"), ElementsAre("a", "b\""));

    for (const char* key : {"huge", "mixed", "nothing", "missing"})
    {
        SCOPED_TRACE(key);
        EXPECT_EQ(provider.GetInt(key, -1), -1);
        EXPECT_EQ(provider.GetString(key, "usual"), "usual");
        EXPECT_TRUE(provider.GetBool(key, true));
        EXPECT_THAT(provider.GetArray(key), IsEmpty());
    }
}
}  // namespace

TEST_F(RemoteConfiguration, TellsEverybodyOnceAndOnTheMainThread)
{
    scenario.parameters["surveyMinDays"] = 1;
    Start("params-late");
    Reader reader;
    auto gone = std::make_unique<Reader>();
    ConsoleWatch::ExpectError("careless reader");
    // This reader throws before the others have had their turn; the error is logged and the rest
    // are still told.
    ads().RegisterOnAdParamsReadyCB([] { throw std::runtime_error("careless reader"); });
    ads().RegisterOnAdParamsReadyCB(&reader, &Reader::OnReady);
    // The same object and method registered twice while waiting counts once, so timesTold is 1
    // later on.
    ads().RegisterOnAdParamsReadyCB(&reader, &Reader::OnReady);
    ads().RegisterOnAdParamsReadyCB(gone.get(), &Reader::OnReady);
    ads().RegisterOnAdParamsReadyCB(
        [this, mainThread = std::this_thread::get_id()]
        {
            EXPECT_EQ(std::this_thread::get_id(), mainThread);
            // By now the parameters are there, so the inner callback runs at once, inside the
            // registration. That is why "inner" stands before "outer" in the story.
            ads().RegisterOnAdParamsReadyCB(Note("inner"));
            story += "outer ";
        });
    // Its callback is still registered when the reader is destroyed, and the notification has to
    // get by without it.
    gone.reset();
    Wait(4);
    EXPECT_EQ(reader.timesTold, 0);
    EXPECT_EQ(ads().GetAdParamInt("surveyMinDays", 3), 3);

    Wait(2);
    EXPECT_EQ(reader.timesTold, 1);
    EXPECT_EQ(story, "inner outer ");
    EXPECT_EQ(ads().GetAdParamInt("surveyMinDays", 3), 1);
    EXPECT_TRUE(ads().GetAdParamBool("CpxTrayResults", false)) << "from the shipped file";
    // After the arrival a registration is answered immediately, even for a reader that was told
    // before.
    ads().RegisterOnAdParamsReadyCB(&reader, &Reader::OnReady);
    EXPECT_EQ(reader.timesTold, 2);
}

TEST_F(RemoteConfiguration, ReadsTheSameFromEverySource)
{
    EXPECT_EQ(KVNAdManager::RemoteParameters().GetAdParamInt("number", 3), 3) << "without a manager";
    Start();
    for (const char* key : {"fraction", "huge", "mixed", "nothing"})
        ConsoleWatch::ExpectError(std::string("ad parameter ") + key + ": Expected true, false, ");
    ConsoleWatch::ExpectError("ad parameter text: Expected a whole number");
    OwnAssets assets;
    assets.Write("BuiltInAdparams/ours.json", PARAMETERS);
    // The library and the lite reader get the same text that the built-in provider finds under its
    // own file name, so one set of expectations serves all three.
    scenario.parameterFile = assets.folder / "BuiltInAdparams/ours.json";
    Adwarden controller("name", AdwardenPlatforms::Android, /*consent*/ true, /*gdpr*/ false);
    KVNAndroidAdParamsLite lite("name");
    KVNBuiltInAdParams builtIn("ours.json");
    lite.SetOnAdParamsReadyCB(Note("lite"));
    builtIn.SetOnAdParamsReadyCB(Note("built-in"));
    // Registering alone tells nobody; both callbacks wait for the next frames.
    EXPECT_EQ(story, "");
    Wait(0.1f);
    EXPECT_EQ(story, "built-in lite ");

    // It is made after the controller received its parameters, so it has to be ready from the
    // start without a notification.
    const KVNAdwarden2AdParams tooLateForTheNotification(controller);
    ExpectParametersIn(tooLateForTheNotification);
    ExpectParametersIn(lite);
    ExpectParametersIn(builtIn);
    EXPECT_EQ(lite.GetInt("text", -1), -1);
    // The sources differ here: the built-in provider turns the text "12" into 12 and cuts 2.5 down
    // to 2, while the lite one returns the default for the text.
    EXPECT_EQ(builtIn.GetInt("text", -1), 12);
    EXPECT_EQ(builtIn.GetInt("fraction", -1), 2);
}

TEST_F(RemoteConfiguration, GetsReadyWithDefaultsWhenItsFileIsOfNoUse)
{
    ConsoleWatch::ExpectError("There are no ad parameters in");
    // A folder can't be read as a parameter file.
    scenario.parameterFile = DataFolder::Path();
    Start();
    EXPECT_TRUE(ads().adParamsReceived());

    OwnAssets assets;
    // This is valid JSON, but a list has no parameters by name.
    assets.Write("BuiltInAdparams/list.json", "[1]");
    ConsoleWatch::ExpectError("Could not find adparams at path: \"BuiltInAdparams/gone.json\"");
    ConsoleWatch::ExpectError("Unable to parse ad params from file: \"BuiltInAdparams/list.json\"");
    KVNBuiltInAdParams missing("gone.json"), broken("list.json");
    KVNDummyAdParams dummy;
    for (KVNAdParamsProvider* provider : std::array<KVNAdParamsProvider*, 3>{&missing, &broken, &dummy})
    {
        provider->SetOnAdParamsReadyCB(Note("ready"));
        EXPECT_EQ(provider->GetInt("number", 3), 3);
    }
    Wait(0.1f);
    EXPECT_EQ(story, "ready ready ready ");
}

TEST_F(RemoteConfiguration, ComesWithoutAdsToAnAppThatLoadsNone)
{
    scenario.parameters["number"] = 5;
    Open("scenes/main.xml");
    // It has to come before any frame has passed, because the first call decides and the game
    // makes its own later.
    ads().InitializeAds(/*doLoadAds*/ false, nullptr);
    scenario.Choose("eager");
    Wait(0.2f);
    EXPECT_EQ(ads().GetAdParamInt("number", 3), 5);
    EXPECT_FALSE(ads().AreAdsEnabled()) << "the game's own call came second";
    EXPECT_FALSE(ads().DisplayAd(Note("started"), Note("finished"), Note("none")));
    EXPECT_EQ(story, "none ");
    EXPECT_THAT(Told(), IsEmpty());
}

TEST(Fuzz, WhatTheAdLibraryReadsAndHandsOver)
{
    ReadDamagedTexts(
        {PARAMETERS, R"({"arraydata":["a","b"]})", R"({"eventdata":[{"key":"price","value":"2.5"},{"key":"a"}]})"},
        [](std::string_view text)
        {
            // Each damaged text goes to all three parsers, not only to the one whose format it
            // started from.
            Guarded("AdParameterStore", [&] { AdParameterStore::Parse(text); });
            KVNAdParamsProvider::AdParamArrayWrapperStringToArray(std::string(text));
            KVNAdManager::AdDataEvent::Parse(text);
        });
}
