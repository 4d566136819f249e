/*
 * Checks MD5 hashing of text, where ä and € each count as one question mark and the emoji as two,
 * and of unreadable files, which give an empty text.
 */
#include <gtest/gtest.h>

#include "core/values/KVNHash.h"

TEST(KVNHash, HashesAsciiText)
{
    EXPECT_EQ(CalcMD5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(CalcMD5("Kätzchen € 😺"), CalcMD5("K?tzchen ? ??"));
    for (const char* unreadable : {"", "/no/such/file", "/"})
        EXPECT_EQ(CalcMD5FromFile(unreadable), "") << unreadable;
}
