/*
 * Writes structs as JSON text and reads them back by the fields that each type adds in
 * DeclareFields, whose order is also the order in the text. Reading is forgiving about single
 * members, which keep their value when they don't fit, but answers false when the text as a whole
 * can't be used. The later tests try texts that are too deep, too large or damaged.
 */
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "Fuzz.h"
#include "engine/data/Json.h"

namespace
{
enum class Side
{
    Left = -1,
    Right = 1
};

// The argument only selects the overload by its type. In the text a side stands as its number, -1
// for Left.
constexpr auto NamesOf(Side)
{
    return std::to_array<EnumName<Side>>({{Side::Left, "Left"}, {Side::Right, "Right"}});
}

struct Move
{
    static void DeclareFields(FieldList& fields)
    {
        fields.Add("x", &Move::x);
        fields.Add("isOnBoard", &Move::isOnBoard);
    }
    int x = 7;
    bool isOnBoard = false;
};

struct Game
{
    static void DeclareFields(FieldList& fields)
    {
        fields.Add("name", &Game::name);
        fields.Add("moves", &Game::moves);
        fields.Add("size", &Game::size);
        fields.Add("side", &Game::side);
        fields.Add("playTime", &Game::playTime);
        fields.Add("bestTime", &Game::bestTime);
    }
    std::string name;
    std::vector<Move> moves;
    Vector2 size{0};
    Side side = Side::Right;
    float playTime = 0;
    // While it is empty, the member is left out of the text altogether.
    std::optional<float> bestTime;
};
}  // namespace

TEST(Json, KeepsTheOrderOfDeclarationAndReadsItselfBack)
{
    const Game game{"Pip \"the\" cat", {{1, true}, {2, false}}, {1, 0.5f}, Side::Left, 0.1f};
    const std::string text = ToJsonText(game);
    EXPECT_EQ(text, R"({"name":"Pip \"the\" cat","moves":[{"x":1,"isOnBoard":true},{"x":2,"isOnBoard":false}],)"
                    R"("size":{"x":1.0,"y":0.5},"side":-1,"playTime":0.1})");

    // Game has no comparison, so the copy is compared by the text it writes.
    Game copy;
    ASSERT_TRUE(ReadJsonText(copy, text));
    EXPECT_EQ(ToJsonText(copy), text);
}

TEST(Json, TakesTextFromOutsideAsItComes)
{
    struct Case
    {
        const char* story;
        const char* text;
        bool isRead;
        const char* expected;
    };
    // The defaults of Move are 7 and false, so they show that a member wasn't taken.
    const char* untouched = R"({"x":7,"isOnBoard":false})";
    // The result tells whether the text was a complete object, not whether every member fitted.
    // 3000000000 is beyond the 2147483647 of a 32-bit int, so x stays 7 and the answer is still
    // true.
    const Case cases[] = {
        {"unknown and missing members", R"({"y":[1,{}],"isOnBoard":true})", true, R"({"x":7,"isOnBoard":true})"},
        {"another type", R"({"x":"1","isOnBoard":1})", true, untouched},
        {"out of range", R"({"x":3000000000})", true, untouched},
        {"a fraction", R"({"x":1.5})", true, untouched},
        {"a list", "[]", false, untouched},
        {"nothing", "", false, untouched},
        {"half a text", R"({"x":1)", false, untouched},
    };
    for (const auto& [story, text, isRead, expected] : cases)
    {
        SCOPED_TRACE(story);
        Move move;
        EXPECT_EQ(ReadJsonText(move, text), isRead);
        EXPECT_EQ(ToJsonText(move), expected);
    }
    EXPECT_TRUE(ConsoleWatch::HasSeen("JSON member x: Expected a whole number instead of \"1\""));
}

TEST(Json, RefusesBottomlessNesting)
{
    Move move;
    // Brackets nested 200,000 deep would exhaust the stack of a reader that calls itself for each
    // level without a limit.
    EXPECT_FALSE(ReadJsonText(move, R"({"x":)" + std::string(200'000, '[') + std::string(200'000, ']') + "}"));
}

TEST(Json, RefusesEndlessObjectsButNotLongLists)
{
    std::string members, moves;
    for (int number = 0; number < 100'000; ++number)
    {
        // Each number gives another member name, so the object really grows to 100,000 members,
        // and "name" comes on top.
        members += "\"" + std::to_string(number) + "\":0,";
        moves += "{},";
    }
    Game game;
    EXPECT_FALSE(ReadJsonText(game, "{" + members + "\"name\":\"Pip\"}"));
    // The same amount is welcome as a list: 100,000 objects from the loop and the one that closes
    // the list after the last comma.
    EXPECT_TRUE(ReadJsonText(game, "{\"moves\":[" + moves + "{}]}"));
    EXPECT_EQ(game.moves.size(), 100'001);
}

TEST(Json, SurvivesDamagedText)
{
    // Here bestTime is set, so that the damage can hit an optional member as well.
    ReadDamagedTexts({ToJsonText(Game{"Pip", {{1, true}}, {1, 0.5f}, Side::Left, 0.1f, 2})},
        [](std::string_view text)
        {
            Game game;
            // A damaged text may be refused. If it is read, though, the game that came of it must
            // be written in a form that can be read again.
            if (ReadJsonText(game, text) && !ReadJsonText(game, ToJsonText(game)))
                throw std::logic_error("It can't read what it wrote");
        });
}
