/*
 * Feeds a reader with randomly damaged copies of sample texts and fails the test if it throws.
 * Each round picks a sample, damages it one to four times by cutting, repeating, mixing or
 * overwriting, and hands it over. It ends at the first failure, whose message shows the text.
 */
#include "Fuzz.h"

#include <cstdlib>
#include <random>

#include <gtest/gtest.h>

#include "ConsoleWatch.h"

namespace
{
/// Damages texts as disks, networks and pranksters do.
class Vandal
{
public:
    explicit Vandal(const std::vector<std::string>& samples) : samples(samples) {}

    std::string DamagedText()
    {
        std::string text = samples[Below(samples.size())];
        for (std::size_t count = 1 + Below(4); count > 0; --count)
            Damage(text);
        return text;
    }

private:
    // The count must not be 0, so there has to be at least one sample.
    std::size_t Below(std::size_t count) { return random() % count; }

    void Damage(std::string& text)
    {
        // The place may be the very end, which erase, insert and replace still accept; one further
        // would throw.
        const std::size_t place = Below(text.size() + 1), length = Below(20);
        const std::string& other = samples[Below(samples.size())];
        switch (Below(6))
        {
        case 0:
            text.resize(place);
            break;
        case 1:
            text.erase(place, length);
            break;
        case 2:
            text.insert(place, text.substr(place, length));
            break;
        case 3:
            text.insert(place, other.substr(Below(other.size() + 1), length));
            break;
        case 4:
            text.insert(place, 1, static_cast<char>(random()));
            break;
        case 5:
            text.replace(place, length, std::to_string(static_cast<std::int32_t>(random())));
            break;
        }
    }

    const std::vector<std::string>& samples;
    // The fixed seed repeats the same texts in every run, so a failure can be reproduced.
    std::mt19937 random{1};
};

int Rounds()
{
    const char* wanted = std::getenv("FUZZ_ROUNDS");
    return wanted ? std::atoi(wanted) : 3000;
}
}  // namespace

void ReadDamagedTexts(const std::vector<std::string>& samples, const std::function<void(std::string_view)>& read)
{
    ConsoleWatch::AllowErrors();
    Vandal vandal(samples);
    for (int round = Rounds(); round > 0 && !testing::Test::HasFailure(); --round)
    {
        const std::string text = vandal.DamagedText();
        EXPECT_NO_THROW(read(text)) << text;
    }
}
