#pragma once
#include <string>
#include <string_view>

// Masks texts with a repeating key. It only keeps them from being read in passing: it is no encryption.
class XorCrypto {
public:
    XorCrypto(); // with the key of the publish/subscribe settings
    explicit XorCrypto(std::string mask) : m_mask(std::move(mask)) {}

    std::string Xor(std::string_view bytes) const;    // throws ArgumentError without a mask
    std::string Encrypt(std::string_view text) const; // to Base64
    std::string Decrypt(std::string_view base64) const;

private:
    std::string m_mask;
};
