/*
 * Enciphers text with DES into Base64 and back. Both directions go through Cipher, which throws on
 * failure; the public functions catch that and turn it into an empty text, or into false for
 * CanDESDecrypt. A text can be read back only with the key that made it.
 */
#include "core/save/KVNCipher.h"

#include <memory>
#include <optional>
#include <stdexcept>

#include <openssl/evp.h>

#include "core/flow/KVNLogger.h"
#include "engine/basics/Base64.h"
#include "engine/basics/Text.h"

namespace
{
constexpr std::size_t BLOCK_SIZE = 8;

std::string Cipher(std::string_view input, std::string_view key, bool isEnciphering)
{
    // OpenSSL gets bare pointers and reads as many bytes as the cipher needs: 24 for the key and 8
    // for the start vector. A shorter key would make it read past the end.
    if (key.size() != BLOCK_SIZE)
        throw std::invalid_argument("The key must have 8 bytes");

    // Plain DES is no longer offered everywhere. Three rounds with one key come to the same.
    const std::string threeKeys = std::string(key) + std::string(key) + std::string(key);
    const auto bytes = [](std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); };
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(
        EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);

    // Padding adds 1 to 8 bytes: 5 bytes become 8, and 8 become 16. One extra block is therefore
    // enough, and the text is cut to its real length at the end.
    std::string output(input.size() + BLOCK_SIZE, '\0');
    auto* const start = reinterpret_cast<unsigned char*>(output.data());
    int length = 0, lastLength = 0;
    // The key is also the start vector, in both directions; changing that on one side would garble
    // the first block. The final step checks the padding when deciphering, so a wrong key usually
    // fails there, but may pass by chance.
    if (!EVP_CipherInit_ex(
            context.get(), EVP_des_ede3_cbc(), nullptr, bytes(threeKeys), bytes(key), isEnciphering ? 1 : 0) ||
        !EVP_CipherUpdate(context.get(), start, &length, bytes(input), static_cast<int>(input.size())) ||
        !EVP_CipherFinal_ex(context.get(), start + length, &lastLength))
        throw std::runtime_error("The cipher refuses the text");
    output.resize(static_cast<std::size_t>(length + lastLength));
    return output;
}

std::string Decipher(std::string_view bytes, std::string_view key)
{
    return ToValidUtf8(Cipher(bytes, key, /*isEnciphering*/ false));
}
}  // namespace

std::string DESEncryptToBase64(std::string_view text, std::string_view key)
{
    if (text.empty())
        return {};
    try
    {
        return ToBase64(Cipher(text, key, /*isEnciphering*/ true));
    }
    catch (const std::exception& problem)
    {
        KVNLogger::LogErrorFormat("Unable to encrypt string: {0}", problem.what());
        return {};
    }
}

// Text that isn't Base64 gives nothing, while a failure of the cipher gives an empty text, the
// same as empty input. Callers can't tell those last two apart by the result.
std::optional<std::string> DESDecryptFromBase64(std::string_view base64, std::string_view key)
{
    if (base64.empty())
        return "";
    const std::optional<std::string> bytes = FromBase64(base64);
    if (!bytes)
    {
        KVNLogger::LogErrorFormat(
            "There was an error decoding the Base64 ciphertext.\nError: {0}\nMessage: {1}\nCiphertext : {2}",
            "Wrong format", "The text is not valid Base64", ToValidUtf8(base64));
        return std::nullopt;
    }
    try
    {
        return Decipher(*bytes, key);
    }
    catch (const std::exception& problem)
    {
        KVNLogger::LogErrorFormat("Unable to decrypt string: {0}", problem.what());
        return "";
    }
}

bool CanDESDecrypt(std::string_view base64, std::string_view key)
{
    try
    {
        // For text that isn't Base64, value() throws, and the catch below makes it false. An empty
        // result is false too, so this is no test for an enciphered empty text.
        return !Decipher(FromBase64(base64).value(), key).empty();
    }
    catch (const std::exception&)
    {
        return false;
    }
}
