/*
 * Enciphers a text and checks how reading it can fail: a wrong key still yields a value along with
 * an error, while text that is no proper Base64 yields `nullopt`.
 */
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/save/KVNCipher.h"

TEST(KVNCipher, TellsWhyATextCantBeRead)
{
    const std::string enciphered = DESEncryptToBase64("nine lives", "8 bytes!");
    EXPECT_EQ(DESDecryptFromBase64(enciphered, "8 bytes!"), "nine lives");
    EXPECT_EQ(DESDecryptFromBase64("", "8 bytes!"), "");
    // Merely asking leaves no error in the console, unlike trying.
    EXPECT_FALSE(CanDESDecrypt(enciphered, "another!"));
    EXPECT_FALSE(ConsoleWatch::HasSeen("decrypt"));

    ConsoleWatch::ExpectError("Unable to decrypt string: ");
    EXPECT_EQ(DESDecryptFromBase64(enciphered, "another!"), "");
    ConsoleWatch::ExpectError("There was an error decoding the Base64 ciphertext.");
    for (const char* broken : {"no Base64", "AA=A", "AAA", "===="})
        EXPECT_EQ(DESDecryptFromBase64(broken, "8 bytes!"), std::nullopt) << broken;
}
