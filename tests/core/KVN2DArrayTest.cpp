/*
 * Pins down how a grid maps coordinates to its flat cell vector, and that both direct access and
 * reading from JSON refuse whatever doesn't fit the stated size.
 */
#include <gtest/gtest.h>

#include "core/collections/KVN2DArrayJson.h"

TEST(KVN2DArray, KeepsToItsEdges)
{
    KVN2DIntArray grid(3, 2);
    grid.Set(2, 1, 7);
    // Cells lie row after row: (2, 1) in a grid 3 wide is index 1 * 3 + 2 = 5.
    EXPECT_EQ(grid.GetData(), (std::vector<int>{0, 0, 0, 0, 0, 7}));
    EXPECT_EQ(grid.GetValueCount(0), 5);
    EXPECT_EQ(grid.SafeGetOrDefault(3, 0, 99), 99) << "not the first cell of the next row";
    EXPECT_THROW(grid.At(3, 0), std::out_of_range);
    EXPECT_THROW(grid.Set(0, -1, 1), std::out_of_range);
    EXPECT_THROW(KVN2DIntArray().At(0, 0), std::out_of_range);
}

TEST(KVN2DArray, TakesOnlyWholeGridsFromOutside)
{
    const auto read = [](const char* text) { return nlohmann::json::parse(text).get<KVN2DIntArray>(); };
    const KVN2DIntArray grid = read(R"({"_width": 2, "_height": 2, "data": [1, -1, 0, 3]})");
    EXPECT_EQ(grid.At(1, 0), -1);
    EXPECT_EQ(grid.At(0, 1), 0);

    // Some sizes match their data only after overflow: 65536 * 65536 is 0 in 32 bits, -1 * -1 is
    // 1, and 4294967297 narrows to 1.
    for (const char* broken : {
             R"({"_width": 2, "_height": 2, "data": [1, -1, 0]})",
             R"({"_width": 65536, "_height": 65536, "data": []})",
             R"({"_width": -1, "_height": -1, "data": [1]})",
             R"({"_width": 4294967297, "_height": 1, "data": [1]})",
             R"({"_width": 1, "_height": 1, "data": [1e99]})",
             R"({"_width": 1, "_height": 1, "data": ["1"]})",
             R"({"_width": 1, "_height": 1})",
             "[]",
         })
        EXPECT_ANY_THROW(read(broken)) << broken;
}
