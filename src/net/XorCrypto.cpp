/*
 * Masks bytes by XOR with a repeating key. The same step done twice restores the input, so Encrypt
 * and Decrypt share it and differ only in the side on which Base64 stands.
 */
#include "net/XorCrypto.h"

#include "engine/core/Errors.h"
#include "engine/core/Hash.h"
#include "net/SQSettings.h"

XorCrypto::XorCrypto() : m_mask(SQSettings::PUSH_KEY_MASK()) {}

std::string XorCrypto::Xor(std::string_view bytes) const
{
    std::string masked(bytes);
    // Without this, the remainder below would divide by zero; empty input never gets there.
    if (m_mask.empty() && !masked.empty()) throw ArgumentError("There is no mask.");
    for (size_t i = 0; i < masked.size(); i++) masked[i] ^= m_mask[i % m_mask.size()];
    return masked;
}

std::string XorCrypto::Encrypt(std::string_view text) const { return ToBase64(Xor(text)); }
std::string XorCrypto::Decrypt(std::string_view base64) const { return Xor(FromBase64(base64)); }
