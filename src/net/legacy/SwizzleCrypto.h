#pragma once
#include "engine/core/List.h"

#include <cstdint>

// Hides a byte among random bits. It only keeps it from being read in passing: it is no encryption.
class SwizzleCrypto {
public:
    explicit SwizzleCrypto(List<int> map) : swizzleMap(std::move(map)) {} // where each bit of the byte goes

    uint32_t Encrypt(uint8_t byte) const;
    uint8_t DecryptByte(uint32_t hidden) const;

private:
    List<int> swizzleMap;
};
