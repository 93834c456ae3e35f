#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// The content hash of a bundle. Zero is no hash.
struct Hash128 {
    uint64_t high = 0, low = 0;

    static Hash128 Parse(std::string_view text); // of 32 hexadecimal digits; anything else is zero
    std::string ToText() const;
    bool IsValid() const { return high || low; }
    bool operator==(const Hash128&) const = default;
};
