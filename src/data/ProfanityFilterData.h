#pragma once
#include "data/DataManager.h"

// A word that chat and names must not show.
class ProfanityFilterData {
public:
    std::string ID, BadWord;
    void Populate(const Record& record);
};

class ProfanityFilterDataManager : public DataManager<ProfanityFilterData> {
    TABLE_MANAGER(ProfanityFilterDataManager)
public:
    bool ContainsProfanity(std::string_view text) const;       // also within words
    std::string ReplaceProfanity(std::string_view text) const; // whole words become asterisks
    static bool IsWordDelimiter(char character);
};
