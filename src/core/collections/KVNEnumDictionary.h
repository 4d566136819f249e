#pragma once

#include <map>
#include <optional>
#include <set>
#include <utility>
#include <vector>

#include "engine/data/EnumNames.h"
#include "engine/data/Fields.h"

/// A value for each name of an enumeration, as designers write them down: a list of pairs.
template <NamedEnum Enum, class Value>
class KVNEnumDictionary
{
public:
    struct Entry
    {
        Enum item1{};
        Value item2{};

        static void DeclareFields(FieldList& fields)
        {
            fields.Add("item1", &Entry::item1);
            fields.Add("item2", &Entry::item2);
        }
        bool operator==(const Entry&) const = default;
    };

    static void DeclareFields(FieldList& fields)
    {
        fields.Add("serializedKeyValuePairList", &KVNEnumDictionary::serializedKeyValuePairList);
    }

    std::vector<Entry> serializedKeyValuePairList;

    /// Made from the list when it is first wanted; changes don't find their way back into the list. Of two entries with
    /// one key the first counts.
    std::map<Enum, Value>& dictionary()
    {
        if (!_dictionary)
        {
            _dictionary.emplace();
            for (const Entry& entry : serializedKeyValuePairList)
                _dictionary->emplace(entry.item1, entry.item2);
        }
        return *_dictionary;
    }

    /// Gives entries whose key is taken another one, and drops them when none is left.
    void ValidateDictionary()
    {
        std::vector<Enum> values;
        for (const auto& named : NamesOf(Enum{}))
            values.push_back(named.value);
        std::ranges::sort(values, {}, [](Enum value) { return static_cast<std::make_unsigned_t<int>>(value); });

        std::set<Enum> free(values.begin(), values.end()), seen;
        std::vector<Entry> dropped;
        for (Entry& entry : serializedKeyValuePairList)
        {
            if (seen.contains(entry.item1) && free.empty())
            {
                dropped.push_back(entry);
                continue;
            }
            if (seen.contains(entry.item1))
                entry.item1 = ChooseKey(values, free, entry);
            seen.insert(entry.item1);
            free.erase(entry.item1);
        }
        for (const Entry& entry : dropped)
            serializedKeyValuePairList.erase(std::ranges::find(serializedKeyValuePairList, entry));
    }

private:
    /// The first free one. The last entry, which a designer has just added, prefers one behind its own key.
    Enum ChooseKey(const std::vector<Enum>& values, const std::set<Enum>& free, const Entry& entry) const
    {
        const auto isFree = [&](Enum value) { return free.contains(value); };
        if (&entry == &serializedKeyValuePairList.back())
            if (const auto next = std::find_if(std::ranges::find(values, entry.item1), values.end(), isFree);
                next != values.end())
                return *next;
        return *std::ranges::find_if(values, isFree);
    }

    std::optional<std::map<Enum, Value>> _dictionary;
};
