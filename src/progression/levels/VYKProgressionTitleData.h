#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

class FieldList;
enum class LocKey : std::int32_t;

/// Something that a player may be called.
struct VYKTitleData
{
    VYKTitleData() = default;
    /// With the names of the two texts' keys; throws when there is no such text.
    VYKTitleData(int title, unsigned level, std::string_view femaleTitle, std::string_view maleTitle);

    static void DeclareFields(FieldList& fields);

    /// What the save remembers.
    int titleId = 0;
    unsigned levelEarned = 0;
    /// A title that is the same for everybody needs only one of them.
    LocKey maleTitleId{}, femaleTitleId{};
};

/// All titles, by rising level. Past the last one they come round again: each is earned a second time, and a third.
struct VYKProgressionTitleData
{
    static void DeclareFields(FieldList& fields);
    /// Why nobody could play by this table; no text when it is sound. Only a sound one may be asked.
    std::string FindFault() const;

    /// Null when no title is earned at exactly that level.
    const VYKTitleData* GetTitleForLevel(unsigned level) const;
    /// By rising level.
    std::vector<const VYKTitleData*> GetTitlesAvailableForLevel(unsigned level) const;
    /// The first title when none has that id.
    const VYKTitleData& GetTitleForIDOrDefault(int id) const;
    /// The one that was earned last, in whatever round; null before the first.
    const VYKTitleData* GetNewestTitleForLevel(unsigned playerLevel) const;
    /// How often it has been earned; 1 for all of them during the first round.
    unsigned GetLevelForTitle(int titleId, unsigned playerLevel) const;
    const std::vector<VYKTitleData>& GetAllTitles() const { return titles; }

    // For tables that a program makes.
    void ClearTitleData() { titles.clear(); }
    void AddNewTitle(int id, unsigned level, std::string_view femaleTitle, std::string_view maleTitle);

    std::vector<VYKTitleData> titles;
};
