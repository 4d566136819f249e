#include "progression/levels/VYKProgressionTitleData.h"

#include <algorithm>
#include <set>

#include "content/LocKey.h"
#include "engine/data/Fields.h"

void VYKTitleData::DeclareFields(FieldList& fields)
{
    fields.Add("titleId", &VYKTitleData::titleId);
    fields.Add("levelEarned", &VYKTitleData::levelEarned);
    fields.Add("name", &VYKTitleData::name);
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
        if (title.levelEarned <= std::exchange(levelBefore, title.levelEarned) || !ids.insert(title.titleId).second)
            return "title " + std::to_string(title.titleId) +
                   " needs an id of its own and a level above the one before";
    }
    return {};
}

const VYKTitleData& VYKProgressionTitleData::GetTitleForIDOrDefault(int id) const
{
    const auto found = std::ranges::find(titles, id, &VYKTitleData::titleId);
    return found == titles.end() ? titles.front() : *found;
}

const VYKTitleData* VYKProgressionTitleData::GetNewestTitleForLevel(unsigned playerLevel) const
{
    const unsigned roundLength = titles.back().levelEarned;
    const auto next = std::ranges::upper_bound(titles, playerLevel % roundLength, {}, &VYKTitleData::levelEarned);
    if (next != titles.begin())
        return &*std::prev(next);
    return playerLevel >= roundLength ? &titles.back() : nullptr;
}

unsigned VYKProgressionTitleData::GetLevelForTitle(const VYKTitleData& title, unsigned playerLevel) const
{
    const unsigned roundLength = titles.back().levelEarned;
    if (playerLevel <= roundLength)
        return 1;
    return playerLevel / roundLength + (playerLevel % roundLength >= title.levelEarned ? 1 : 0);
}
