#pragma once
#include <string>

// Judges each UTF-16 unit that is about to be typed: answers the one to insert, or 0 to refuse.
// Characters beyond the first 65,536, such as most emoji, are two units; both must pass.
class CharacterFilter {
public:
    virtual ~CharacterFilter() = default;
    virtual char16_t FilterCharacter(const std::string& text, int position, char16_t added) = 0;
};
