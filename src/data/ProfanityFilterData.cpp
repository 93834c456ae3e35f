#include "data/ProfanityFilterData.h"

#include "engine/core/Text.h"

TABLE(ProfanityFilterDataManager, "db_Profanity.json", TableFormat::NewJson)
COLUMNS(ProfanityFilterData)
{
    COLUMN("Index", ID)
    COLUMN("BadWord", BadWord)
}

bool ProfanityFilterDataManager::IsWordDelimiter(char c) { return !((c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z')); }

// An empty word is skipped, here and below: every text would contain it.
bool ProfanityFilterDataManager::ContainsProfanity(std::string_view text) const
{
    const std::string lower = ToLower(text);
    auto isInText = [&](const ProfanityFilterData& row) { return !row.BadWord.empty() && lower.find(ToLower(row.BadWord)) != lower.npos; };
    return bool(Find(isInText));
}

static bool IsWholeWord(std::u16string_view text, size_t start, size_t end)
{
    auto isDelimiter = [](char16_t character) { return character > 127 || ProfanityFilterDataManager::IsWordDelimiter(char(character)); };
    return (start == 0 || isDelimiter(text[start - 1])) && (end == text.size() || isDelimiter(text[end]));
}

// In UTF-16 a letter is as long as its lower case, so positions in the two texts agree.
std::string ProfanityFilterDataManager::ReplaceProfanity(std::string_view text) const
{
    const std::u16string lower = ToUtf16(ToLower(Trim(text)));
    std::u16string shown = ToUtf16(Trim(text));
    for (int i = 0; i < GetDataCount(); ++i) {
        const std::u16string bad = ToUtf16(ToLower(GetData(i)->BadWord));
        if (bad.empty()) continue;
        for (size_t at = lower.find(bad); at != lower.npos; at = lower.find(bad, at + 1))
            if (IsWholeWord(lower, at, at + bad.size())) shown.replace(at, bad.size(), bad.size(), u'*');
    }
    return FromUtf16(shown);
}
