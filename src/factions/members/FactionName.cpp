#include "factions/members/FactionName.h"

#include "data/ProfanityFilterData.h"
#include "engine/core/Text.h"

static bool HasLength(std::string_view name)
{
    constexpr int kShortest = 3, kLongest = 18;
    const int length = TextLength(Trim(name));
    return length >= kShortest && length <= kLongest;
}

// Latin letters, digits and blanks; Hiragana, Katakana, Han and Hangul.
static bool HasOnlyLetters(std::string_view name)
{
    static constexpr struct {
        char16_t first, last;
    } kLetters[] = {{u'a', u'z'}, {u'A', u'Z'}, {u'0', u'9'}, {u' ', u' '}, {0x3041, 0x3096}, {0x30A0, 0x30FF}, {0x3400, 0x4DB5},
        {0x4E00, 0x9FCB}, {0xF900, 0xFA6A}, {0x2E80, 0x2FD5}, {0xAC00, 0xD7A3}, {0x1100, 0x1159}, {0x1161, 0x11A3}, {0x11A8, 0x11F9},
        {0x3131, 0x3163}, {0x3165, 0x318E}};
    return std::ranges::all_of(ToUtf16(name), [](char16_t unit) {
        return std::ranges::any_of(kLetters, [unit](const auto& range) { return unit >= range.first && unit <= range.last; });
    });
}

static bool IsPolite(std::string_view name) { return !ProfanityFilterDataManager::Instance().ContainsProfanity(name); }

std::span<const FactionName::Rule> FactionName::Rules()
{
    static constexpr Rule kRules[] = {{"!!FACTION_NAME_VALIDATE_LENGTH", HasLength}, {"!!FACTION_NAME_VALIDATE_NO_SPECIAL", HasOnlyLetters},
        {"!!FACTION_NAME_VALIDATE_PROFANITY", IsPolite}};
    return kRules;
}
