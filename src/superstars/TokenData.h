#pragma once
#include "data/DataManager.h"

// An evolution token.
class TokenData {
public:
    std::string ID, Name, Desc, TokenTexture;
    int Rarity = 0;
    void Populate(const Record& record);
};
class TokenDataManager : public DataManager<TokenData> {
    TABLE_MANAGER(TokenDataManager)
};
