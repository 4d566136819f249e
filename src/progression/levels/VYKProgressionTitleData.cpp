/*
 * Looks up which title a player's level has earned, and how often, in a table sorted by rising
 * level. The level of the last title is the length of a round, so levels beyond it are divided by
 * it to find the place within a later round. That arithmetic needs a table without faults: with no
 * titles there is no last one, and a round of length 0 could not be divided by.
 */
#include "progression/levels/VYKProgressionTitleData.h"

#include <algorithm>
#include <set>

#include "content/LocKey.h"
#include "engine/data/Fields.h"

namespace
{
LocKey KeyNamed(std::string_view name)
{
    if (const std::optional<LocKey> key = FindLocKey(name))
        return *key;
    throw std::invalid_argument("no text has the key " + std::string(name));
}
}  // namespace

// The female key is passed before the male one, though the male one is stored first. An unknown
// key throws, so no half-named title comes into being.
VYKTitleData::VYKTitleData(int title, unsigned level, std::string_view femaleTitle, std::string_view maleTitle)
    : titleId(title), levelEarned(level), maleTitleId(KeyNamed(maleTitle)), femaleTitleId(KeyNamed(femaleTitle))
{
}

void VYKTitleData::DeclareFields(FieldList& fields)
{
    fields.Add("titleId", &VYKTitleData::titleId);
    fields.Add("levelEarned", &VYKTitleData::levelEarned);
    fields.Add("maleTitleId", &VYKTitleData::maleTitleId);
    fields.Add("femaleTitleId", &VYKTitleData::femaleTitleId);
}

void VYKProgressionTitleData::DeclareFields(FieldList& fields)
{
    fields.Add("titles", &VYKProgressionTitleData::titles);
}

std::string VYKProgressionTitleData::FindFault() const
{
    if (titles.size() < 2)
        return "there must be at least two titles";
    unsigned levelBefore = 0;
    std::set<int> ids;
    for (const VYKTitleData& title : titles)
    {
        // levelBefore starts at 0, so a first title at level 0 is a fault too. Levels 2, 5, 5 fail
        // at the third title.
        if (title.levelEarned <= std::exchange(levelBefore, title.levelEarned) || !ids.insert(title.titleId).second)
            return "title " + std::to_string(title.titleId) +
                   " needs an id of its own and a level above the one before";
    }
    return {};
}

const VYKTitleData* VYKProgressionTitleData::GetTitleForLevel(unsigned level) const
{
    const auto found = std::ranges::find(titles, level, &VYKTitleData::levelEarned);
    return found == titles.end() ? nullptr : &*found;
}

std::vector<const VYKTitleData*> VYKProgressionTitleData::GetTitlesAvailableForLevel(unsigned level) const
{
    // The pointers lead into titles and hold only until that list changes.
    std::vector<const VYKTitleData*> available;
    for (const VYKTitleData& title : titles)
        if (title.levelEarned <= level)
            available.push_back(&title);
    return available;
}

const VYKTitleData& VYKProgressionTitleData::GetTitleForIDOrDefault(int id) const
{
    const auto found = std::ranges::find(titles, id, &VYKTitleData::titleId);
    return found == titles.end() ? titles.front() : *found;
}

const VYKTitleData* VYKProgressionTitleData::GetNewestTitleForLevel(unsigned playerLevel) const
{
    const unsigned roundLength = titles.back().levelEarned;
    // With titles at 2, 5 and 10, level 13 is place 3 of its round and finds the title of level 2.
    // Levels 10 and 11 come before the first title of their round and fall through to the last
    // title.
    const auto next = std::ranges::upper_bound(titles, playerLevel % roundLength, {}, &VYKTitleData::levelEarned);
    if (next != titles.begin())
        return &*std::prev(next);
    return playerLevel >= roundLength ? &titles.back() : nullptr;
}

unsigned VYKProgressionTitleData::GetLevelForTitle(int titleId, unsigned playerLevel) const
{
    const unsigned roundLength = titles.back().levelEarned;
    if (playerLevel <= roundLength)
        return 1;
    const unsigned levelEarned = GetTitleForIDOrDefault(titleId).levelEarned;
    // With titles at 2, 5 and 10, level 13 gives 2 for the first title (1 + 1) but 1 for the
    // second, as place 3 is below 5. The last title counts by the quotient alone.
    return playerLevel / roundLength + (playerLevel % roundLength >= levelEarned ? 1 : 0);
}

void VYKProgressionTitleData::AddNewTitle(
    int id, unsigned level, std::string_view femaleTitle, std::string_view maleTitle)
{
    // Order and ids are not checked here; FindFault does that once the table is filled.
    titles.emplace_back(id, level, femaleTitle, maleTitle);
}
