/*
 * Makes digests with OpenSSL, and turns bytes into text and back. Digest and Keyed serve the
 * one-call digests, while Md5OfFile feeds a file through a context piece by piece. The text forms
 * share the Code struct: Write and Read move bits through a small store, and the four constants
 * supply the letters, the bits per letter and the filling.
 */
#include "engine/core/Hash.h"

#include "engine/core/Errors.h"

#include <fstream>
#include <memory>
#include <openssl/evp.h>
#include <openssl/hmac.h>

namespace {

std::string Digest(const EVP_MD* kind, std::string_view bytes)
{
    unsigned char result[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    if (!EVP_Digest(bytes.data(), bytes.size(), result, &size, kind, nullptr)) throw std::runtime_error("no digest");
    // The length is needed, as the raw bytes may hold zeros: 16 for MD5, 20 for SHA-1, 32 for
    // SHA-256.
    return {reinterpret_cast<char*>(result), size};
}

std::string Keyed(const EVP_MD* kind, std::string_view key, std::string_view bytes)
{
    unsigned char result[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    const auto* data = reinterpret_cast<const unsigned char*>(bytes.data());
    // An empty view may carry a null pointer, so HMAC gets the address of an empty text instead.
    if (!HMAC(kind, key.empty() ? "" : key.data(), static_cast<int>(key.size()), data, bytes.size(), result, &size))
        throw std::runtime_error("no digest");
    return {reinterpret_cast<char*>(result), size};
}

// All these texts cut the bytes into groups of bits and write a letter for each; they differ in letters and group size.
struct Code {
    // The place of a letter is its value, so there must be 2 to the power of `bits` letters.
    std::string_view letters;
    int bits;
    int block; // the text is filled up with "=" to a multiple of it; 0 for none

    std::string Write(std::string_view bytes) const
    {
        std::string text;
        text.reserve(bytes.size() * 8 / bits + 8);
        const unsigned mask = (1u << bits) - 1;
        unsigned held = 0;
        int count = 0; // of the bits in `held` that are not written yet
        for (unsigned char byte : bytes) {
            // Bits already written run out at the top of `held`; the mask keeps them from the
            // letters.
            held = held << 8 | byte;
            count += 8;
            while (count >= bits) {
                count -= bits;
                text += letters[(held >> count) & mask];
            }
        }
        // The bits left over are filled up with zeros from below. In Base64 "M" (77, 01001101)
        // gives 010011 = 19, "T", then 01 becomes 010000 = 16, "Q", and two "=" complete the
        // block: "TQ==".
        if (count) text += letters[(held << (bits - count)) & mask];
        while (block && text.size() % block) text += '=';
        return text;
    }

    // The reverse of Write: "TQ" gives 19 and 16, 12 bits in all, of which the upper 8 are 77,
    // "M", and 4 are left over. A rest as long as a letter means a missing one: three letters of
    // Base32 hold 15 bits, one byte and 7 more, and throw.
    std::string Read(std::string_view text) const
    {
        signed char values[256];
        std::fill(values, values + 256, -1);
        for (size_t i = 0; i < letters.size(); ++i) {
            const unsigned char letter = letters[i];
            values[letter] = static_cast<signed char>(i);
            // Digits stay out, since the flipped bit would turn "2" (0x32) into the control
            // character 0x12.
            if (bits < 6 && letter >= 'A') values[letter ^ 0x20] = values[letter]; // the short alphabets take either case
        }
        std::string bytes;
        bytes.reserve(text.size() * bits / 8);
        unsigned held = 0;
        int count = 0;
        size_t read = 0, filled = 0;
        for (unsigned char c : text) {
            if (c == ' ' || (c >= '\t' && c <= '\r')) continue;
            // In a code without filling, "=" goes on to the check below and throws like any
            // foreign character.
            if (c == '=' && block) {
                ++filled;
                continue;
            }
            // Once a "=" was seen no letter may follow, so the filling can stand only at the end.
            if (values[c] < 0 || filled) throw FormatError("a character that does not belong into coded bytes");
            held = held << bits | static_cast<unsigned>(values[c]);
            ++read;
            count += bits;
            if (count < 8) continue;
            count -= 8;
            bytes += static_cast<char>(held >> count);
        }
        // A last letter that adds no whole byte, or "=" that fill up to nothing: something was cut off.
        if (count >= bits || (filled && (read + filled) % block)) throw FormatError("coded bytes that end too early");
        return bytes;
    }
};

constexpr Code kHex{"0123456789abcdef", 4, 0};
constexpr Code kBase32{"ABCDEFGHIJKLMNOPQRSTUVWXYZ234567", 5, 8};
constexpr Code kBase64{"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/", 6, 4};
constexpr Code kBase64Url{"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_", 6, 0};

} // namespace

std::string Md5OfFile(const std::string& path)
{
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    EVP_DigestInit(context.get(), EVP_md5());
    std::ifstream file(path, std::ios::binary);
    std::string piece(1 << 16, '\0');
    // The last piece comes up short and sets the stream to failed, so the count decides and not
    // the state: 100000 bytes come as 65536, 34464 and then 0. A file that does not open gives the
    // digest of no bytes.
    while (file.read(piece.data(), std::streamsize(piece.size())).gcount() > 0)
        EVP_DigestUpdate(context.get(), piece.data(), size_t(file.gcount()));
    // The size must come from the same kind as the context was started with, since the final step
    // writes that many bytes.
    std::string digest(size_t(EVP_MD_get_size(EVP_md5())), '\0');
    EVP_DigestFinal(context.get(), reinterpret_cast<unsigned char*>(digest.data()), nullptr);
    return digest;
}

std::string Md5(std::string_view bytes) { return Digest(EVP_md5(), bytes); }
std::string Sha1(std::string_view bytes) { return Digest(EVP_sha1(), bytes); }
std::string Sha256(std::string_view bytes) { return Digest(EVP_sha256(), bytes); }
std::string HmacSha256(std::string_view key, std::string_view bytes) { return Keyed(EVP_sha256(), key, bytes); }

std::string Hex(std::string_view bytes) { return kHex.Write(bytes); }
std::string ToBase64(std::string_view bytes) { return kBase64.Write(bytes); }
std::string ToBase64Url(std::string_view bytes) { return kBase64Url.Write(bytes); }
std::string ToBase32(std::string_view bytes) { return kBase32.Write(bytes); }
std::string FromHex(std::string_view text) { return kHex.Read(text); }
std::string FromBase64(std::string_view text) { return kBase64.Read(text); }
// The filling is cut off first, as kBase64Url refuses it. For a text of nothing but "=", npos + 1
// wraps to 0 and leaves an empty text.
std::string FromBase64Url(std::string_view text) { return kBase64Url.Read(text.substr(0, text.find_last_not_of('=') + 1)); }
std::string FromBase32(std::string_view text) { return kBase32.Read(text); }
