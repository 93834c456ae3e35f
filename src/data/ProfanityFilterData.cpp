#include "data/ProfanityFilterData.h"

#include "engine/core/Text.h"

TABLE(ProfanityFilterDataManager, "db_Profanity.json", TableFormat::NewJson)
COLUMNS(ProfanityFilterData)
{
    COLUMN("Index", ID)
    COLUMN("BadWord", BadWord)
}

bool ProfanityFilterDataManager::IsWordDelimiter(char c) { return !((c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z')); }

bool ProfanityFilterDataManager::ContainsProfanity(std::string_view text) const
{
    std::string lower = ToLower(text);
    return bool(Find(
        [&](const ProfanityFilterData& row) { return !row.BadWord.empty() && lower.find(ToLower(row.BadWord)) != std::string::npos; }));
}

std::string ProfanityFilterDataManager::ReplaceProfanity(std::string_view text) const
{
    text = Trim(text);
    std::u16string lower = ToUtf16(ToLower(text)), shown = ToUtf16(text);
    for (int i = 0; i < GetDataCount(); ++i) {
        std::u16string bad = ToUtf16(ToLower(GetData(i)->BadWord));
        if (bad.empty()) continue;
        auto isEdge = [&](size_t at) { return at >= lower.size() || lower[at] > 127 || IsWordDelimiter(char(lower[at])); };
        for (size_t at = lower.find(bad); at != lower.npos; at = lower.find(bad, at + 1))
            if ((at == 0 || isEdge(at - 1)) && isEdge(at + bad.size())) shown.replace(at, bad.size(), bad.size(), u'*');
    }
    return FromUtf16(shown);
}
