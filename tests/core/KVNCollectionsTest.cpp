/*
 * Covers the containers and list helpers together with the random choices built on them. Where a
 * seed is given, results are compared exactly or with a second call; otherwise many draws are
 * tallied and compared with their expected share, within a tolerance. The remaining tests fix what
 * happens on empty, missing or doubled items: some calls return a default value, others throw, and
 * callers depend on which.
 */
#include <algorithm>
#include <map>
#include <set>

#include <gtest/gtest.h>

#include "core/collections/KVNEnumDictionary.h"
#include "core/collections/KVNLists.h"
#include "core/collections/KVNOneToOneMap.h"
#include "core/collections/KVNOrderedSet.h"
#include "core/collections/KVNPool.h"
#include "core/collections/KVNSets.h"
#include "core/collections/KVNShuffle.h"
#include "core/collections/KVNSortedList.h"
#include "core/collections/KVNWeightedList.h"
#include "core/phone/KVNHandedness.h"
#include "core/values/KVNIntList.h"
#include "core/values/KVNLogicOperatorInt.h"
#include "engine/Engine.h"

TEST(KVNRandomGenerator, FollowsItsSeed)
{
    KVNRandomGenerator generator(0);
    // These numbers fix the sequence itself. Seeded shuffles are computed from it, so another
    // formula would reorder their results.
    EXPECT_EQ(generator.GetNext(), 38);
    EXPECT_EQ(generator.GetNext(), 7719);

    KVNRandomGenerator ranges(0);
    // An empty range returns its lower bound without drawing, which is why the next call still
    // gets the first number, 38.
    EXPECT_EQ(ranges.GetNextRange(5, 5), 5);
    EXPECT_EQ(ranges.GetNextRange(10, 15), 13) << "38 % 5 behind 10";
    EXPECT_THROW(ranges.GetNextRange(-1, 32768), std::out_of_range);
    // A width of 32768 is already too much, even with valid bounds.
    EXPECT_THROW(ranges.GetNextRange(0, 32768), std::out_of_range);
    EXPECT_THROW(ranges.GetNextRange(2, 1), std::invalid_argument);

    std::vector<int> numbers{0, 1, 2, 3, 4};
    // Goes from front to back and swaps each place with one at or behind it, by the remainder: 0
    // with 3, 1 with 4, 2 with 3, 3 with 4. That turns 0 1 2 3 4 into 3 4 0 1 2.
    Shuffle(numbers, /*seed*/ 0);  // 38 % 5 = 3, 7719 % 4 = 3, 21238 % 3 = 1, 2437 % 2 = 1
    EXPECT_EQ(numbers, (std::vector<int>{3, 4, 0, 1, 2}));
}

TEST(KVNShuffledDeck, DealsEveryItemOnceAndNoneTwiceRunning)
{
    auto clock = std::make_unique<ManualClock>();
    // Taken before the engine becomes the owner. Moving the pointer leaves the clock where it is,
    // so the reference holds as long as the engine keeps it.
    ManualClock& time = *clock;
    Engine engine(std::move(clock));

    KVNShuffledDeck<int> deck({1, 2, 3});
    // Not a card, so the first draw passes. It is kept across passes, so the last card of one pass
    // is also compared with the first of the next.
    int last = 0;
    for (int pass = 0; pass < 50; ++pass)
    {
        std::vector<int> dealt;
        for (int card = 0; card < 3; ++card)
        {
            dealt.push_back(deck.GetNext());
            EXPECT_NE(dealt.back(), last);
            last = dealt.back();
            time.Advance(0.1);
        }
        std::sort(dealt.begin(), dealt.end());
        EXPECT_EQ(dealt, (std::vector<int>{1, 2, 3}));
    }
    // A single card has to repeat, and an empty deck gives the default value.
    EXPECT_EQ(KVNShuffledDeck<int>({7}).GetNext(), 7);
    EXPECT_EQ(KVNShuffledDeck<int>().GetNext(), 0);
}

TEST(KVNWeightedList, DrawsInProportion)
{
    struct Song
    {
        int weight;
        bool operator==(const Song&) const = default;
    };
    Random::Seed(1);
    const KVNWeightedList<Song> songs{{{2}, {0}, {3}}};
    std::map<int, int> counts;
    // Odd draws use the call without arguments, even ones the call with an empty list of
    // exclusions; both must follow the weights. Of 5000 draws, 2/5 should be the song of weight 2.
    for (int draw = 0; draw < 5000; ++draw)
        ++counts[(draw % 2 ? songs.GetRandomItem() : songs.GetRandomItem({}))->weight];
    EXPECT_NEAR(counts[2], 2000, 200);
    EXPECT_EQ(counts[0], 0);

    EXPECT_EQ(songs.GetRandomItem(7), songs.GetRandomItem(7));
    EXPECT_EQ(songs.GetRandomItem({{2}, {3}})->weight, 0) << "the first when none has weight";
    // With everything excluded there is no item to return, and naming one twice does no harm.
    EXPECT_FALSE(songs.GetRandomItem({{2}, {0}, {3}, {3}}));
}

TEST(KVNOrderedSet, KeepsTheOrderOfAdding)
{
    KVNOrderedSet<char> set{'a', 'b', 'c', 'a'};
    EXPECT_TRUE(set.Remove('b'));
    EXPECT_FALSE(set.Remove('b'));
    // The removed b comes back at the end, while c is still present and keeps its place, hence
    // "acb".
    set.AddRange(std::string("bc"));
    EXPECT_EQ(std::string(set.begin(), set.end()), "acb");
    EXPECT_EQ(set.GetFirstItem(), 'a');

    // The copy owns its items: changing it must leave the original at three.
    KVNOrderedSet<char> copy = set;
    copy.Remove('a');
    EXPECT_EQ(set.Count(), 3);
    copy.Clear();
    EXPECT_THROW(copy.GetFirstItem(), std::logic_error);
}

TEST(KVNPool, HandsOutTheLastOneReturned)
{
    int made = 0;
    std::string log;
    // The callbacks are, in order, for making, destroying, fetching and releasing. The number in
    // each item tells in the log which one was meant.
    KVNPool<std::shared_ptr<int>> pool([&] { return std::make_shared<int>(++made); },
        [&](const auto& item) { log += "destroy" + std::to_string(*item) + " "; },
        [&](const auto& item) { log += "fetch" + std::to_string(*item) + " "; },
        [&](const auto& item) { log += "release" + std::to_string(*item) + " "; });
    pool.Prepopulate(2);
    // Declarators are evaluated from left to right. The pool hands out item 2, then item 1, and
    // being empty makes item 3.
    const auto second = pool.Fetch(), first = pool.Fetch(), third = pool.Fetch();
    pool.Return(third);
    // Ignored: the log shows no release for it.
    pool.Return(nullptr);
    pool.Return(first);
    EXPECT_EQ(pool.Fetch(), first);
    // Destroys only what waits in the pool, here item 3. Items 1 and 2 are still out and stay
    // untouched.
    pool.Clear();
    EXPECT_EQ(log, "fetch2 fetch1 fetch3 release3 release1 fetch1 destroy3 ");
}

TEST(IntList, ReadsBackWhatItWrote)
{
    EXPECT_EQ(SerializeIntArrayToString({4, -2}), "4 -2 ");
    // Repeated spaces add no entries, but a word or a number too large for int becomes 0, so later
    // numbers keep their positions.
    EXPECT_EQ(DeserializeStringToIntArray(" 4  -2 x 99999999999 "), (std::vector<int>{4, -2, 0, 0}));
    EXPECT_EQ(DeserializeStringToIntArray(""), std::vector<int>());
}

TEST(KVNLogicOperatorInt, ComparesWithItsNumber)
{
    using enum KVNLogicOperatorInt::LogicalOperators;
    const std::map<KVNLogicOperatorInt::LogicalOperators, std::vector<int>> truths = {{LessThan, {4}},
        {LessThanOrEqual, {4, 5}}, {Equal, {5}}, {NotEqual, {4, 6}}, {GreaterThanOrEqual, {5, 6}}, {GreaterThan, {6}}};
    for (const auto& [logicOp, expected] : truths)
    {
        std::vector<int> fitting{4, 5, 6};
        // Drops the values that fail the comparison with 5, leaving one below, equal or above as
        // the operator allows.
        std::erase_if(fitting, [&](int value) { return !KVNLogicOperatorInt{logicOp, 5}.Evaluate(value); });
        EXPECT_EQ(fitting, expected) << NameOf(logicOp);
    }
}

TEST(Lists, GiveWhatTheyHave)
{
    const std::vector<int> none, letters{1, 2, 3, 4};
    EXPECT_EQ(GetIndexOrDefault(letters, -1, 9), 9);
    EXPECT_EQ(GetLastOrDefault(letters), 4);
    EXPECT_EQ(GetFirstOrDefault(none), 0);
    // A range that reaches past the end is cut to what exists, and one that starts behind it is
    // empty.
    EXPECT_EQ(GetSubRange(letters, 3, 5), std::vector<int>{4});
    EXPECT_EQ(GetSubRange(letters, 7, 1), none);

    std::vector<int> items{7, 2, 7};
    // Appends 2 and 3, giving 7 2 7 2 3. RemoveAll then takes out one occurrence for each listed
    // value, not all equal ones, and skips the absent 8.
    AddRange(items, 1, 2, letters);
    RemoveAll(items, std::vector<int>{7, 2, 8});
    EXPECT_EQ(items, (std::vector<int>{7, 2, 3}));
    EXPECT_EQ(Pop(items), 3);
    EXPECT_THROW(SelectRandom(none), std::logic_error);
}

TEST(Lists, GiveChanceItsShare)
{
    Random::Seed(1);
    std::map<int, int> picked, first;
    for (int draw = 0; draw < 3000; ++draw)
    {
        std::vector<int> items{1, 2, 3};
        ++picked[SelectRandom(items)];
        SortShuffle(items);
        ++first[items.front()];
        // Sorting again shows that the shuffle neither lost nor doubled an item.
        std::ranges::sort(items);
        EXPECT_EQ(items, (std::vector<int>{1, 2, 3}));
    }
    for (const int item : {1, 2, 3})
    {
        EXPECT_NEAR(picked[item], 1000, 100);
        EXPECT_NEAR(first[item], 1000, 100);
    }
    EXPECT_EQ(SelectRandom(std::vector{1, 2, 3, 4, 5}, /*seed*/ 5), SelectRandom(std::vector{1, 2, 3, 4, 5}, 5));
}

TEST(KVNSortedList, KeepsItsOrder)
{
    KVNSortedList<int> list;
    KVNSortedSet<int> set;
    // The doubled 3 separates the two: the list stores both, the set one. Removing 3 from the list
    // takes only one of them.
    for (const int number : {5, 1, 3, 3})
    {
        list.Add(number);
        set.Add(number);
    }
    EXPECT_EQ(std::vector<int>(set.begin(), set.end()), (std::vector<int>{1, 3, 5}));
    EXPECT_EQ(list.NumContained(3), 2);
    EXPECT_TRUE(list.Remove(3));
    EXPECT_FALSE(list.Remove(7));
    EXPECT_EQ(std::vector<int>(list.begin(), list.end()), (std::vector<int>{1, 3, 5}));
}

TEST(KVNOneToOneMap, FindsBothWays)
{
    KVNOneToOneMap<int, std::string> map;
    EXPECT_TRUE(map.Add(1, "x"));
    // A pair is refused when either side is taken, and the existing pair stays as it was.
    EXPECT_FALSE(map.Add(2, "x"));
    EXPECT_FALSE(map.Add(1, "y"));
    EXPECT_EQ(map.GetFirst("x"), 1);
    // Looking up a missing key gives a default value, whereas removing one throws.
    EXPECT_EQ(map.GetSecond(7), "");
    EXPECT_THROW(map.RemoveFirst(7), std::out_of_range);
    // Removal by one side has to clear both directions, or the first key would still be found.
    map.RemoveSecond("x");
    EXPECT_EQ(map.Count(), 0);
    EXPECT_FALSE(map.ContainsFirst(1));
}

TEST(KVNEnumDictionary, GivesDoubledKeysAnotherOne)
{
    using enum KVNHandedness;
    struct Case
    {
        std::vector<KVNHandedness> keys, expected;
    };
    // A repeated key is changed to a value not yet used. When both values are taken, as for the
    // third Left, the entry is dropped.
    const Case cases[] = {{{Left, Left}, {Left, Right}}, {{Right, Right}, {Right, Left}},
        {{Left, Left, Left}, {Left, Right}}, {{Right, Left}, {Right, Left}}};
    for (const auto& [keys, expected] : cases)
    {
        KVNEnumDictionary<KVNHandedness, int> dictionary;
        for (const KVNHandedness key : keys)
            dictionary.serializedKeyValuePairList.push_back(
                {key, static_cast<int>(dictionary.serializedKeyValuePairList.size())});
        // Corrects the serialized list in place, so the keys are read back from that list
        // afterwards.
        dictionary.ValidateDictionary();
        std::vector<KVNHandedness> valid;
        for (const auto& entry : dictionary.serializedKeyValuePairList)
            valid.push_back(entry.item1);
        EXPECT_EQ(valid, expected);
        EXPECT_EQ(dictionary.dictionary().size(), expected.size());
    }
}

TEST(Sets, GiveWhatTheyHave)
{
    // An entry without a value is still listed, as null.
    const std::map<std::string, std::optional<int>> cats{{"a", 1}, {"b", std::nullopt}};
    EXPECT_EQ(ToDetailedString(cats), "dictionary: (a=1) (b=null)");
    EXPECT_EQ(GetElement(std::set<int>{3, 2}), 2);
    EXPECT_EQ(GetRandomElement(std::set<int>{7}), 7);
    EXPECT_THROW(GetRandomElement(std::set<int>()), std::out_of_range);
}
