/*
 * Maps scenario names to small changes of an AdScenario. Choose splits its list at the commas and
 * applies the entries from left to right, so where two set the same field, the later one holds.
 * ListNames reads the same table, which keeps the error message for an unknown name complete.
 */
#include "device/ads/AdScenario.h"

#include <algorithm>
#include <stdexcept>

namespace
{
struct NamedScenario
{
    std::string_view name;
    // A plain function pointer, which lambdas without captures convert to, so the table can be
    // constexpr.
    void (*apply)(AdScenario& ads);
};

using Dismissal = AdScenario::Dismissal;
using Reward = AdScenario::Reward;

/// The README beside this file tells what each is like.
constexpr NamedScenario SCENARIOS[] = {
    {"usual", [](AdScenario& ads) { ads.hasAds = true; }},
    {"none", [](AdScenario& ads) { ads.hasAds = false; }},
    {"no-library", [](AdScenario& ads) { ads.hasLibrary = false; }},
    {"eager", [](AdScenario& ads) { ads.secondsBetweenInterstitials = 0; }},
    {"house", [](AdScenario& ads) { ads.network = "Internal"; }},
    {"self-closing", [](AdScenario& ads) { ads.secondsUntilClosed = 3; }},
    {"late", [](AdScenario& ads) { ads.secondsUntilShown = 8; }},
    {"running", [](AdScenario& ads) { ads.pausesGame = false; }},
    {"twice", [](AdScenario& ads) { ads.dismissal = Dismissal::Twice; }},
    {"undismissed", [](AdScenario& ads) { ads.dismissal = Dismissal::Never; }},
    {"stuck", [](AdScenario& ads) { ads.dismissal = Dismissal::Stuck; }},
    {"reward-last", [](AdScenario& ads) { ads.reward = Reward::AfterDismissal; }},
    {"reward-skipped", [](AdScenario& ads) { ads.reward = Reward::Skipped; }},
    {"reward-never", [](AdScenario& ads) { ads.reward = Reward::Never; }},
    {"params-late", [](AdScenario& ads) { ads.secondsUntilParameters = 5; }},
    {"params-never", [](AdScenario& ads) { ads.secondsUntilParameters.reset(); }},
};

const NamedScenario& Find(std::string_view name)
{
    const auto found = std::ranges::find(SCENARIOS, name, &NamedScenario::name);
    if (found != std::end(SCENARIOS))
        return *found;
    throw std::runtime_error(
        "There is no ad scenario \"" + std::string(name) + "\"; choose from " + AdScenario::ListNames());
}
}  // namespace

void AdScenario::Choose(std::string_view names)
{
    // Undoes an earlier "none"; the other fields keep what previous calls have set.
    hasAds = true;
    // With "eager,twice" the names end at 5 and 11, and begin goes 0, 6, 12, which stops the loop.
    // Because of <= an empty list or a trailing comma looks up an empty name and throws. Names
    // before an unknown one have been applied by then.
    for (std::size_t begin = 0; begin <= names.size();)
    {
        const std::size_t end = std::min(names.find(',', begin), names.size());
        Find(names.substr(begin, end - begin)).apply(*this);
        begin = end + 1;
    }
}

std::string AdScenario::ListNames()
{
    std::string names;
    for (const NamedScenario& scenario : SCENARIOS)
        names.append(names.empty() ? "" : " ").append(scenario.name);
    return names;
}
