#pragma once

#include <cstdint>
#include <string>
#include <vector>

class FieldList;
enum class LocKey : std::int32_t;

/// Something that a player may be called.
struct VYKTitleData
{
    static void DeclareFields(FieldList& fields);

    /// What the save remembers.
    int titleId = 0;
    unsigned levelEarned = 0;
    LocKey name{};
};

/// All titles, by rising level. Past the last one they come round again: each is earned a second time, and a third.
struct VYKProgressionTitleData
{
    static void DeclareFields(FieldList& fields);
    /// Why nobody could play by this table; no text when it is sound. Only a sound one may be asked.
    std::string FindFault() const;

    /// The first title when none has that id.
    const VYKTitleData& GetTitleForIDOrDefault(int id) const;
    /// The one that was earned last, in whatever round; null before the first.
    const VYKTitleData* GetNewestTitleForLevel(unsigned playerLevel) const;
    /// How often it has been earned; 1 for all of them during the first round.
    unsigned GetLevelForTitle(const VYKTitleData& title, unsigned playerLevel) const;

    std::vector<VYKTitleData> titles;
};
