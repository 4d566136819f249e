/*
 * Feeds argument lists to CommandLine::Read and checks both where the values end up and how wrong
 * ones are refused. Some values come back in the returned object, others go straight into the
 * process-wide Phone and Settings. The last test checks the printed list of component and data
 * classes.
 */
#include "program/CommandLine.h"

#include <gtest/gtest.h>

#include "Matchers.h"
#include "device/Phone.h"
#include "engine/basics/Text.h"
#include "engine/data/DataObject.h"
#include "engine/files/Settings.h"

TEST(CommandLine, PlaysWhatAPhoneWouldBeTold)
{
    // Density comes before the device and must survive it. Only the first equals sign of a setting
    // divides name from value, so title becomes "a=b".
    const CommandLine line = CommandLine::Read({"--density", "200", "--device", "1280x800", "--safe-area", "30,10",
        "--network", "Carrier", "--country", "AT", "--link", "game://launch?a=b", "--set", "title=a=b"});
    EXPECT_EQ(line.device.width, 800);
    EXPECT_EQ(line.held, ScreenOrientation::LandscapeLeft) << "a wide size is a device held sideways";
    EXPECT_EQ(line.device.dotsPerInch, 200);
    EXPECT_EQ(line.device.topInset, 30);
    EXPECT_EQ(line.network, Network::Carrier);
    EXPECT_EQ(Phone::instance().country, "AT");
    EXPECT_EQ(Phone::instance().launchLink, "game://launch?a=b");
    EXPECT_EQ(Settings::Text("title"), "a=b");
    // Read has written the country and the link into the shared phone, so a fresh one keeps them
    // from later tests.
    Phone::instance() = Phone();
}

TEST(CommandLine, SaysWhatItDoesNotUnderstand)
{
    const std::vector<std::string> wrong[] = {{"--divice"}, {"--device"}, {"--device", "fridge"}, {"--device", "0x-3"},
        {"--density", "many"}, {"--safe-area", "30"}, {"--network", "5G"}, {"--server", "file:///tmp"},
        {"--set", "title"}, {"--ads", "eager,lat"}, {"--ad-params", "/no/such/file"}, {"--set", "titel=a"},
        {"--record", "/no/such/folder/record"}, {"--notifications", "maybe"}, {"--support-replies", "-1"},
        {"--later-link", "7"}, {"--country", "Austria"}, {"--country", "de_AT"}, {"--language", "german"},
        {"--data", ""}, {"--data", "--sideways"}};
    // Each list has to fail by itself, be it for a missing value, an unknown name or a number out
    // of range.
    for (const auto& arguments : wrong)
        EXPECT_THROW(CommandLine::Read(arguments), std::runtime_error) << arguments.back();

    // The message has to name the option, quote the wrong word and offer the names that would
    // work.
    const std::vector<std::string> typo = {"--device", "tabelt"};
    EXPECT_THAT([&] { CommandLine::Read(typo); },
        testing::ThrowsMessage<std::runtime_error>(
            HasSubstr("--device wants NAME, not \"tabelt\": phone (usual), small-phone")));
}

TEST(ListOfClasses, HasEveryKindOfDataAndNoEndlessLine)
{
    const std::string list = ComponentClass::DescribeAll() + DataClass::DescribeAll();
    EXPECT_THAT(list, HasSubstr("\nVYKGoalStatWinCount\n    name: a text\n"));
    for (const std::string_view line : SplitText(list, "\n"))
        EXPECT_LT(line.size(), 1000) << line.substr(0, 100);
}
