#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

/// One value of the remote configuration.
using AdParameter = std::variant<bool, int, std::string, std::vector<std::string>>;
using AdParameterValues = std::map<std::string, AdParameter, std::less<>>;

/// How the simulated ad library behaves. As it begins, it describes a decent network.
///
///     Phone::instance().ads.Choose("eager,twice");
///     Phone::instance().ads.parameters["surveyMinDays"] = 0;
struct AdScenario
{
    /// What the library says when the player has closed a full-screen ad.
    enum class Dismissal
    {
        Once,
        Twice,
        Never,
        /// It also goes on claiming that the ad is displayed.
        Stuck
    };
    /// What it says of a rewarded video that was watched to its end.
    enum class Reward
    {
        BeforeDismissal,
        AfterDismissal,
        Skipped,
        Never
    };

    /// Takes names of scenarios, with commas between them; each changes only what it is about. Throws for an unknown
    /// one.
    void Choose(std::string_view names);
    /// With blanks between them.
    static std::string ListNames();

    bool hasLibrary = true;
    bool hasAds = true;
    /// "Internal" plays the maker's own ads, which earn nothing.
    std::string network = "LocalNet";

    // Full-screen ads
    float secondsBetweenInterstitials = 180;
    float secondsUntilShown = 0;
    /// Empty: it stays until the player closes it.
    std::optional<float> secondsUntilClosed;
    bool pausesGame = true;
    Dismissal dismissal = Dismissal::Once;
    Reward reward = Reward::BeforeDismissal;
    /// JSON, as the library hands it out.
    std::string rewardTierNames = R"({"arraydata":["TierA","TierB"]})";
    std::set<std::string> tiersWithVideos = {"TierA", "TierB", "InternalVideo"};

    // Remote configuration, read when the library starts
    /// Empty: the one in `assets/server`.
    std::filesystem::path parameterFile;
    /// These hold over the file's.
    AdParameterValues parameters;
    /// Empty: they never come.
    std::optional<float> secondsUntilParameters = 0;

    // What the library knows of the player
    /// Empty: it has found none (yet).
    std::string crossAppId = "zq-7c1e52a9d04b";
    std::string gender, ageRange;
};
