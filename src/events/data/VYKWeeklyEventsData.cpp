/*
 * Answers questions about the designers' data: objectives by kind, goals by number, metadata by
 * deal and the look of badges by status. Objective lists pass through one range check and one
 * check for emptiness, so callers get either a filled list or null. Metadata is text that
 * LoadDealMetadata must parse before the queries find anything. Badge queries look up the entry of
 * a status; sprites may fall back to another status, while colours fall back to white.
 */
#include "events/data/VYKWeeklyEventsData.h"

#include <charconv>

#include "engine/basics/Text.h"

REGISTER_DATA(VYKWeeklyEventsData);

namespace
{
/// Lines that don't begin with a number, such as headings, are left out.
std::map<int, std::string> ParseMetadata(std::string_view text)
{
    std::map<int, std::string> metadata;
    // Splitting at either character also handles files with Windows line ends.
    for (const std::string_view line : SplitText(text, "\r\n"))
    {
        // Without a tab the whole line is taken as the number.
        const std::string_view number = line.substr(0, line.find('\t'));
        // Skips the tab. The limit matters for a line without one: "12" has length 2, and starting
        // at 3 would throw.
        const std::string_view rest = line.substr(std::min(number.size() + 1, line.size()));
        int dealNumber = 0;
        const auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), dealNumber);
        // The number must fill the whole column: "12" passes, "12a" and an empty column do not.
        // From "12, tab, foo, tab, bar" only "foo" is kept under 12. If a number occurs twice, the
        // first line wins, as emplace does not overwrite.
        if (error == std::errc() && end == number.data() + number.size())
            metadata.emplace(dealNumber, rest.substr(0, rest.find('\t')));
    }
    return metadata;
}

// Treats a null list like an empty one, so callers can pass on a failed lookup without testing it.
// The pointer returned refers to the caller's list and is no copy.
const std::vector<VYKDealObjective>* IfFilled(const std::vector<VYKDealObjective>* list, std::string_view complaint)
{
    if (list && !list->empty())
        return list;
    KVNLogger::LogError(complaint);
    return nullptr;
}
}  // namespace

void VYKWeeklyEventsData::DeclareFields(FieldList& fields)
{
    using Data = VYKWeeklyEventsData;
    DataObject::DeclareFields(fields);
    fields.Add("eventDefinitions", &Data::eventDefinitions);
    fields.Add("objectiveGoalsLibrary", &Data::objectiveGoalsLibrary);
    fields.Add("objectiveGoalsWithoutAutoComplete", &Data::objectiveGoalsWithoutAutoComplete);
    fields.Add("allEventObjectives", &Data::allEventObjectives);
    fields.Add("dealMetadataFilePaths", &Data::dealMetadataFilePaths);
    fields.Add("sagaMapBadgeNodeConfig", &Data::sagaMapBadgeNodeConfig);
}

const VYKWeeklyEventsObjectives* VYKWeeklyEventsData::GetEventObjectives(int dealType) const
{
    // The pointer leads into the vector, so it holds only as long as that is not changed.
    if (dealType >= 0 && dealType < GetObjectiveTypeCount())
        return &allEventObjectives[static_cast<std::size_t>(dealType)];
    KVNLogger::LogError("GetEventObjectives() failed because allEventObjectives is null.");
    return nullptr;
}

const std::vector<VYKDealObjective>* VYKWeeklyEventsData::GetTutorialDealObjectives(int dealType) const
{
    const VYKWeeklyEventsObjectives* objectives = GetEventObjectives(dealType);
    // A kind out of range is logged twice, once by the lookup and once here with the name of the
    // list.
    return IfFilled(objectives ? &objectives->tutorialDealObjectives : nullptr,
        "GetTutorialDealObjectives() failed because tutorialDealObjectives is an empty list.");
}

const std::vector<VYKDealObjective>* VYKWeeklyEventsData::GetAllDealObjectives(int dealType) const
{
    const VYKWeeklyEventsObjectives* objectives = GetEventObjectives(dealType);
    return IfFilled(objectives ? &objectives->allDealObjectives : nullptr,
        "GetAllDealObjectives() failed because allDealObjectives is an empty list.");
}

const std::vector<VYKDealObjective>* VYKWeeklyEventsData::GetEasyDealObjectives(int dealType) const
{
    const VYKWeeklyEventsObjectives* objectives = GetEventObjectives(dealType);
    return IfFilled(objectives ? &objectives->easyDealObjectives : nullptr,
        "GetEasyDealObjectives() failed because easyDealObjectives is an empty list.");
}

std::shared_ptr<const VYKObjectiveGoal> VYKWeeklyEventsData::GetObjectiveGoalFromGoalID(int goalID) const
{
    // Null entries are skipped and a negative number matches nothing, even if a goal carries it.
    // The first match wins.
    for (const auto& goal : objectiveGoalsLibrary)
        if (goalID >= 0 && goal && goal->goalID == goalID)
            return goal;
    return nullptr;
}

void VYKWeeklyEventsData::LoadDealMetadata()
{
    // Clearing first makes a repeated call replace the metadata instead of adding to it.
    dealMetadata.clear();
    for (const KVNStringBackedTextAsset& file : dealMetadataFilePaths)
        if (const auto text = file.LoadFromResources<std::string>())
            dealMetadata.push_back(ParseMetadata(*text));
}

bool VYKWeeklyEventsData::HasMetadata(int dealNumber, int objectiveType) const
{
    // The range test has to come first, as it guards the index. Before LoadDealMetadata has run,
    // the list is empty and the answer is false.
    return objectiveType >= 0 && objectiveType < std::ssize(dealMetadata) &&
           dealMetadata[static_cast<std::size_t>(objectiveType)].contains(dealNumber);
}

std::string VYKWeeklyEventsData::GetMetadata(int dealNumber, int objectiveType) const
{
    // Asking first keeps at() from throwing. HasMetadata is virtual: an override that says yes for
    // entries not held in dealMetadata needs its own GetMetadata too.
    if (HasMetadata(dealNumber, objectiveType))
        return dealMetadata[static_cast<std::size_t>(objectiveType)].at(dealNumber);
    KVNLogger::LogErrorFormat(
        "Deal metadata not found for deal number {0} and deal type {1}", dealNumber, objectiveType);
    return {};
}

// The member pointer picks which sprite of the entry to return, so the four getters below share
// one lookup.
SpritePtr VYKWeeklyEventsData::GetSprite(BadgeStatus status, SpritePtr BadgeConfig::*sprite, BadgeStatus fallback) const
{
    const BadgeConfig* config = GetSagaMapBadgeNodeConfig().GetBadgeConfigForBadgeStatus(status);
    // The fallback replaces a missing entry and not a missing picture: an entry whose sprite is
    // null still gives null. The second test avoids repeating a lookup that has just failed.
    if (!config && status != fallback)
        config = GetSagaMapBadgeNodeConfig().GetBadgeConfigForBadgeStatus(fallback);
    return config ? config->*sprite : nullptr;
}

SpritePtr VYKWeeklyEventsData::GetBadgeBorderSpriteForStatus(BadgeStatus status) const
{
    return GetSprite(status, &BadgeConfig::mapBadgeBorderSprite, BadgeStatus::FirstBadge);
}

SpritePtr VYKWeeklyEventsData::GetBadgeBorderShadowForStatus(BadgeStatus status) const
{
    return GetSprite(status, &BadgeConfig::mapBadgeBorderShadow, BadgeStatus::FirstBadge);
}

SpritePtr VYKWeeklyEventsData::GetBadgePathFillOutlineForStatus(BadgeStatus status) const
{
    // The path falls back to the fifth badge, where the other three sprites use the first.
    return GetSprite(status, &BadgeConfig::mapBadgePathFillSprite, BadgeStatus::FifthBadge);
}

SpritePtr VYKWeeklyEventsData::GetBadgeLockedImageForStatus(BadgeStatus status) const
{
    return GetSprite(status, &BadgeConfig::mapBadgeLockedSprite, BadgeStatus::FirstBadge);
}

bool VYKWeeklyEventsData::ShouldRecolorBadge(BadgeStatus status, bool locked) const
{
    using Mode = WeeklyEventsSagaMapBadgeNodeConfig::BadgeRecolorMode;
    const BadgeConfig* config = GetSagaMapBadgeNodeConfig().GetBadgeConfigForBadgeStatus(status);
    // A locked badge is recoloured under RecolorBoth or RecolorLocked, an unlocked one under
    // RecolorBoth or RecolorUnlocked. A status without an entry is not recoloured.
    return config && (config->badgeRecolorMode == Mode::RecolorBoth ||
                         config->badgeRecolorMode == (locked ? Mode::RecolorLocked : Mode::RecolorUnlocked));
}

bool VYKWeeklyEventsData::ShouldRecolorBorder(BadgeStatus status) const
{
    const BadgeConfig* config = GetSagaMapBadgeNodeConfig().GetBadgeConfigForBadgeStatus(status);
    return config && config->shouldRecolorBorder;
}

Color VYKWeeklyEventsData::GetBadgeColorForStatus(BadgeStatus status, bool locked) const
{
    // A yes means that the entry was found, so the second lookup can be followed without a test.
    // White stands for no recolouring.
    return ShouldRecolorBadge(status, locked)
               ? GetSagaMapBadgeNodeConfig().GetBadgeConfigForBadgeStatus(status)->badgeColor
               : Color::white;
}

Color VYKWeeklyEventsData::GetBorderColorForStatus(BadgeStatus status) const
{
    // The border shares the badge's colour field, but has its own switch, which takes no account
    // of locking.
    return ShouldRecolorBorder(status) ? GetSagaMapBadgeNodeConfig().GetBadgeConfigForBadgeStatus(status)->badgeColor
                                       : Color::white;
}
