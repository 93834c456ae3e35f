#include "engine/assets/Hash128.h"

#include <charconv>

Hash128 Hash128::Parse(std::string_view text)
{
    Hash128 hash;
    const auto read = [](std::string_view digits, uint64_t& number) {
        const char* end = digits.data() + digits.size();
        return std::from_chars(digits.data(), end, number, 16).ptr == end;
    };
    if (text.size() != 32 || !read(text.substr(0, 16), hash.high) || !read(text.substr(16), hash.low)) return {};
    return hash;
}

std::string Hash128::ToText() const
{
    std::string text;
    for (uint64_t half : {high, low})
        for (int shift = 60; shift >= 0; shift -= 4) text += "0123456789abcdef"[half >> shift & 15];
    return text;
}
