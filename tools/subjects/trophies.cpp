#include "Subject.h"
#include "core/time/KVNCalendar.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "robots/DailyHistory.h"
#include "shell/ui/NimbrelUIManager.h"

namespace
{
/// Gold, silver and bronze in turns, so that over three years every month is seen in each.
DailyHistory ThreeFullYears()
{
    DailyHistory history;
    for (int year = 2023; year <= 2025; ++year)
        for (int month = 1; month <= 12; ++month)
        {
            const int crowns[] = {GetDaysInMonth(KVNDateTime(year, month, 1)), 23, 14};
            history.Crowns(year, month, crowns[(year + month) % 3]);
        }
    return history.Crowns(2026, 1, 7).Crowns(2026, 2, 28).Crowns(2026, 3, 12);
}

void ShowTrophies(Photographer& photographer)
{
    RobotPlayer& player = photographer.player;
    // A visit for each picture: a trophy that was seen small before would be caught while it is drawn anew.
    const auto visit = [&](const std::string& what, std::initializer_list<std::string_view> taps)
    {
        NimbrelUIManager::gameInstance()->ShowTrophyRoom();
        player.Wait(0.6f);
        for (const std::string_view name : taps)
            player.Tap(name);
        player.Wait(0.6f);
        photographer.Take(what);
        player.PressBack();
        player.Wait(0.6f);
    };
    player.Open("scenes/main.xml");
    player.Wait(0.1f);
    VYKDailyChallengeArchives& archives = VYKDailyChallengeManager::instance()->archives();

    DailyHistory().Crowns(2026, 3, 3).AddTo(archives);
    visit("newcomer", {});

    ThreeFullYears().AddTo(archives);
    visit("this-year", {});
    for (const auto& [month, name] : NamesOf(KVNMonth{}))
        visit(FormatText("month-{0:D2}", static_cast<int>(month)), {"previous", name});
    visit("2024", {"previous", "previous"});
    visit("2023", {"previous", "previous", "previous"});
}

const Subject trophies("trophies", "the trophy room, with every month in every metal", ShowTrophies);
}  // namespace
