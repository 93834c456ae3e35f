#pragma once
#include "data/DataManager.h"

class TokenData;

struct RequiredTokenInfo {
    std::string TokenID;
    int Amount = 0;
    int ShardAmount = 0; // no table fills it; shards stand in the row of the whole step
};

// The tokens that one step of an evolution takes.
class EvoRequiredTokenInfo {
public:
    List<RequiredTokenInfo> MainToken, SecondaryToken;

    // Asks for tokens that don't exist, so that the step is impossible.
    void SetMaxRequirement();
    bool IsOwned() const; // the player has them all
    Map<std::string, int> GetRequiredTokenAmounts() const;
    List<Ptr<TokenData>> GetCombinedSortedTokens() const; // the rarest first, main ones before secondary ones
};

// What a superstar's row asks for by the name in its evolution parameter.
class EvoTableData {
public:
    static constexpr int MAX_REQUIRED_TOKEN_TYPE_COUNT = 10;

    std::string ID;
    EvoRequiredTokenInfo Tokens;
    std::string UpsellID; // an offer for these tokens
    int ShardAmount = 0;
    void Populate(const Record& record);
};
class EvoTableDataManager : public DataManager<EvoTableData> {
    TABLE_MANAGER(EvoTableDataManager)
public:
    EvoRequiredTokenInfo GetEvoRequiredTokenInfo(std::string_view evolution);
};
