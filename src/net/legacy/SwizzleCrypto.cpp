#include "net/legacy/SwizzleCrypto.h"

#include "engine/core/Random.h"

static uint32_t BitAt(int place) { return 1u << (place & 31); }

uint32_t SwizzleCrypto::Encrypt(uint8_t byte) const
{
    auto hidden = uint32_t(Random::Bits());
    for (int i = 0; i < swizzleMap.Count(); i++) {
        hidden &= ~BitAt(swizzleMap[i]);
        if (i < 8 && (byte & BitAt(i))) hidden |= BitAt(swizzleMap[i]);
    }
    return hidden;
}

uint8_t SwizzleCrypto::DecryptByte(uint32_t hidden) const
{
    uint8_t byte = 0;
    for (int i = 0; i < swizzleMap.Count() && i < 8; i++)
        if (hidden & BitAt(swizzleMap[i])) byte |= BitAt(i);
    return byte;
}
