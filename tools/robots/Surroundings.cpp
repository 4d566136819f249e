/*
 * Draws random mishaps and works them into the game, so that a robot player meets poor networks,
 * lying servers, wrong clocks and strange links. Change picks one of six kinds and hands over to
 * the method for it, while LetTimePass sleeps on the engine's clock. The effects land in the
 * engine, the one Phone, TestServer and the TZ variable; this object itself keeps just the current
 * clock error and a reference to the generator. HasProvoked is the other half: it tells which
 * errors in the log such mishaps account for.
 */
#include "robots/Surroundings.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <sstream>

#include <nlohmann/json.hpp>

#include "core/values/KVNHash.h"
#include "device/Phone.h"
#include "device/services/KVNNotificationServices.h"
#include "engine/Engine.h"
#include "engine/files/Assets.h"
#include "engine/files/Settings.h"
#include "engine/pictures/PictureExport.h"
#include "robots/TestServer.h"

using namespace std::chrono_literals;

namespace
{
// Pieces of log messages. When a message is reworded its entry must follow, or an error that was
// provoked on purpose counts as a real one; a piece that is too short would hide real errors.
constexpr std::string_view PROVOKED_ERRORS[] = {
    // Links that nobody of ours has made.
    "restore hash code does not match",
    "restore link is malformed",
    "restore level is out of range",
    "The crown restore code names a day that does not exist",
    // A server that lies.
    "Unable to deserialize Daily Challenge JSON",
    "No rewarded video tiers were activated",
    // Libraries that are missing.
    "Failed to get the Android Notification Manager",
    "Google In-App Rater",
};

std::string EndlessObject()
{
    // The members run from "0":0 to "99999":0, close to a megabyte in all. Each ends in a comma,
    // so the token after the loop is what keeps the text valid JSON.
    std::string text = "{";
    for (int number = 0; number < 100'000; ++number)
        text += "\"" + std::to_string(number) + "\":0,";
    return text + "\"token\":\"\"}";
}

/// As large as they may be, each under an address of its own.
void ServeManyPictures()
{
    auto offer = nlohmann::json::parse(Assets::Read("server/promotions/configuration.json"), nullptr,
        /*allow_exceptions*/ true, /*ignore_comments*/ true);
    offer["validationId"] = "many";
    for (const char* section : {"tray", "resultscreen"})
    {
        nlohmann::json& promotions = offer[section]["promotions"];
        // A copy, since push_back may move the elements and leave a reference to the first one
        // dangling.
        const nlohmann::json first = promotions[0];
        for (int number = 0; number < 50; ++number)
        {
            // Fifty more for each section, with paths from /img/tray0 to /img/resultscreen49, so
            // the one rule for /img below serves them all.
            promotions.push_back(first);
            promotions.back()["imageUrl"] =
                "https://promo.zentrova.example/img/" + std::string(section) + std::to_string(number);
        }
    }
    TestServer::Answer("/xpromo", offer.dump());

    TestServer::Answer("/img", EncodePng(Pixels(1024, 1024)));
}

/// Consent is asked as the country's law wants it.
struct Place
{
    const char *timeZone, *country;
};
// POSIX zone rules, whose sign runs against the usual one: HST10 is ten hours behind UTC, NZST-12
// twelve ahead. Summer time lasts from March to October in the second and from September to April
// in the last.
constexpr Place PLACES[] = {
    {"UTC", ""}, {"CET-1CEST,M3.5.0,M10.5.0/3", "AT"}, {"HST10", "US"}, {"NZST-12NZDT,M9.5.0,M4.1.0/3", "NZ"}};

std::string LinkToLevel(int level)
{
    const std::string text = std::to_string(level);
    return "cats://launch?prgrst=" + text + "&prgrsth=" + CalcMD5(text + Settings::Text("progressionRestoreSalt"));
}

/// Gives back the crowns of some days of one month.
std::string LinkToCrowns(int month, int firstDay, int lastDay)
{
    // A day takes 32 bits: the year from bit 16, the month from bit 8, then the day, so 5 March
    // 2026 is 132776709. The first day goes into the upper half of the code and the last into the
    // lower; the 64-bit year keeps the shift by 32 from overflowing.
    const auto bitsOf = [&](int day) { return std::int64_t{2026} << 16 | month << 8 | day; };
    const std::string code = std::to_string(bitsOf(firstDay) << 32 | bitsOf(lastDay));
    return "cats://launch?dccr=" + code + "&dccrh=" + CalcMD5(code + Settings::Text("crownRestoreSalt"));
}
}  // namespace

Surroundings::Surroundings(std::mt19937& luck) : luck(luck)
{
    // The generator must outlive this object, which holds a reference to it. Only the country is
    // chosen here; the time zone stays as it is until ChangeClock draws a journey.
    Phone::instance().country = AnyOf(PLACES).country;
}

Surroundings::~Surroundings()
{
    // ChangeClock sets TZ for the whole process, so it would otherwise carry over to whatever runs
    // next.
    unsetenv("TZ");
}

std::string Surroundings::Change(Engine& engine)
{
    switch (Below(6))
    {
    case 0:
        return ChangeNetwork(engine);
    case 1:
        return ChangeServer();
    case 2:
        return ChangeAds();
    case 3:
        return ChangePhone();
    case 4:
        return ChangeClock(engine);
    default:
        return SendLink(engine);
    }
}

std::string Surroundings::LetTimePass(Engine& engine)
{
    using namespace std::chrono;
    const system_clock::time_point now = engine.clock().CalendarNow();
    const sys_days today = floor<days>(now);
    const year_month_day date = today;
    // The last day of this month plus one, so December needs no case of its own: 31 December leads
    // to 1 January.
    const sys_days nextMonth = sys_days(year_month_day_last(date.year(), month_day_last(date.month()))) + days(1);

    // Stopping five seconds before midnight or the new month, both in UTC, lets the date change
    // soon after the return. In the last five seconds of a day such a span is negative, at
    // 23:59:58 minus three seconds, and is slept as zero.
    const system_clock::duration spans[] = {10min, 5h, today + days(1) - 5s - now, 24h, 24h, 50h, nextMonth - 5s - now};
    const double seconds = duration<double>(AnyOf(spans)).count();
    engine.clock().Sleep(std::max(seconds, 0.0));
    return "comes back after " + std::to_string(static_cast<int>(seconds / 60)) + " minutes";
}

std::string Surroundings::ChangeNetwork(Engine& engine)
{
    // The cast relies on Network having the values 0 to 2.
    const auto network = static_cast<Network>(Below(3));
    engine.application().simulatedNetwork = network;
    return "has this network: " + std::string(::NameOf(network));
}

std::string Surroundings::ChangeServer()
{
    constexpr const char* PATHS[] = {"/", "/", "/identity", "/time", "/daily", "/rights", "/xpromo", "/img"};
    const std::string path = AnyOf(PATHS);
    // Cases 0 to 8 are mishaps; 9 to 14 fall to the default, so six draws in fifteen clear all
    // rules. Until then, rules for different paths pile up.
    switch (Below(15))
    {
    case 0:
        TestServer::Refuse(path, 500);
        return "is refused " + path;
    case 1:
        TestServer::Answer(path, "<html>Log in to this hotel's network</html>");
        return "gets a web page for " + path;
    case 2:
        TestServer::Drop(path);
        return "loses the connection to " + path;
    case 3:
        TestServer::Hang(path);
        return "waits for " + path;
    case 4:
        TestServer::Delay(path, 4);
        return "has a slow " + path;
    case 5:
        TestServer::CutShort(path);
        return "gets half of " + path;
    case 6:
        TestServer::Answer(path, EndlessObject());
        return "gets a hundred thousand members for " + path;
    case 7:
        // Unlike 302, a 307 asks the client to repeat the same method and body at the new address.
        TestServer::Redirect(path, "http://eavesdropper.example/", 307);
        return "is sent to a stranger for " + path;
    case 8:
        ServeManyPictures();
        return "is offered a hundred games with large pictures";
    default:
        TestServer::Behave();
        return "has a good server";
    }
}

std::string Surroundings::ChangeAds()
{
    AdScenario& ads = Phone::instance().ads;
    ads = {};
    std::istringstream list(AdScenario::ListNames());
    const std::vector<std::string> names{std::istream_iterator<std::string>(list), {}};
    // Both draws may hit the same name. The list must not be empty, since Below divides by its
    // length.
    const std::string chosen = AnyOf(names) + "," + AnyOf(names);
    ads.Choose(chosen);
    // From the next start on.
    ads.parameters["UpdatePromptVersionNumber"] = Below(4);
    // These parameters are set after Choose, so they replace any of the same name that it may have
    // put there.
    ads.parameters["DisableGPReviewSDK"] = Below(2) == 0;
    ads.parameters["surveyUrl"] = Below(2) == 0 ? "https://surveys.example/" + std::to_string(Below(9)) : "";
    ads.parameters["TermsOfServiceUpdatePromptVersion"] = "terms" + std::to_string(Below(3));
    return "has these ads: " + chosen;
}

std::string Surroundings::ChangePhone()
{
    Phone& phone = Phone::instance();
    phone.notifications = static_cast<SimulatedNotifications>(Below(5));
    phone.storeReview = static_cast<SimulatedStoreReview>(Below(3));
    phone.unreadSupportReplies = Below(2);
    // The player will come back by tapping one of them.
    if (const auto alarms = KVNNotificationServices::alarms(); !alarms.empty())
        phone.notificationPayload = AnyOf(alarms).userInfo;
    return "has these notifications: " + std::string(::NameOf(phone.notifications));
}

std::string Surroundings::ChangeClock(Engine& engine)
{
    if (Below(2) == 0)
    {
        const auto& [timeZone, country] = AnyOf(PLACES);
        setenv("TZ", timeZone, /*overwrite*/ true);
        Phone::instance().country = country;
        return "travels to " + std::string(timeZone);
    }
    constexpr std::chrono::hours ERRORS[] = {0h, 0h, 1h, 30h, -1h, -26h, -800h};
    const std::chrono::hours error = AnyOf(ERRORS);
    // ShiftCalendar is given a difference, so the error already in place is taken off: from 30
    // hours ahead to 1 behind is -31. The server reckons from the device's calendar, so it gets
    // the whole error with its sign turned and keeps the right time.
    engine.clock().ShiftCalendar(error - clockError);
    TestServer::ShiftClock(-error);
    clockError = error;
    return "has a clock that is " + std::to_string(error.count()) + " hours ahead";
}

std::string Surroundings::SendLink(Engine& engine)
{
    // With up to two days added, the last day can be the 30th, which February lacks; hence the
    // provoked error about a day that does not exist.
    const int firstDay = 1 + Below(28);
    // They range from a bare link over empty parameters, a level beyond signed 32-bit integers,
    // 5000 digits and an encoded zero byte to bytes that are not UTF-8. The last two carry hashes
    // made with the game's own salts.
    const std::string links[] = {
        "cats://launch",
        "cats://launch?&&=&prgrst",
        "cats://launch?prgrst=4000000000&prgrsth=1",
        "cats://launch?dccr=" + std::string(5000, '9') + "&dccrh=%00",
        "cats://launch?abtest=BaselineTestState&abbucket=baseline_" + std::string(Below(2) == 0 ? "a" : "zzz"),
        "https://zentrova.example/\n\xff\xfe",
        LinkToLevel(Below(60)),
        LinkToCrowns(1 + Below(4), firstDay, firstDay + Below(3)),
    };
    const std::string& link = AnyOf(links);
    if (Below(2) == 0)
        engine.application().onDeepLinkActivated.Trigger(link);
    else
        Phone::instance().launchLink = link;
    // One of the links has more than 5000 characters, too many for a note.
    return "follows " + link.substr(0, 80);
}

bool Surroundings::HasProvoked(std::string_view error)
{
    return std::ranges::any_of(
        PROVOKED_ERRORS, [&](std::string_view known) { return error.find(known) != error.npos; });
}
