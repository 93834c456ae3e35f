#include "superstars/rows/EvoTableData.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "superstars/rows/TokenData.h"

TABLE(EvoTableDataManager, "db_EvoTable.json", TableFormat::OldJson)
COLUMNS(EvoTableData)
{
    COLUMN("Parameter", ID)
    for (int slot = 1; slot <= MAX_REQUIRED_TOKEN_TYPE_COUNT; ++slot) {
        for (auto [prefix, tokens] : {std::pair("Main_", &Tokens.MainToken), {"Secondary_", &Tokens.SecondaryToken}}) {
            RequiredTokenInfo token;
            COLUMN(prefix + std::to_string(slot) + "_TokenType", token.TokenID)
            COLUMN(prefix + std::to_string(slot) + "_Amount", token.Amount)
            if (token.Amount > 0) tokens->Add(token);
        }
    }
    COLUMN("Upsell", UpsellID)
    COLUMN("Shard_Amount", ShardAmount)
}

EvoRequiredTokenInfo EvoTableDataManager::GetEvoRequiredTokenInfo(std::string_view evolution)
{
    if (Ptr<EvoTableData> row = GetData(evolution); row && !evolution.empty()) return row->Tokens;
    EvoRequiredTokenInfo impossible;
    impossible.SetMaxRequirement();
    return impossible;
}

void EvoRequiredTokenInfo::SetMaxRequirement() { MainToken = SecondaryToken = {{"Whatever highest value", 999}}; }

bool EvoRequiredTokenInfo::IsOwned() const
{
    const auto isOwned = [](const RequiredTokenInfo& token) {
        const Ptr<TokenData> row = TokenDataManager::Instance().GetData(token.TokenID);
        return row && PlayerInfoScript::Resources().GetTokenCount(row) >= token.Amount;
    };
    return std::ranges::all_of(MainToken, isOwned) && std::ranges::all_of(SecondaryToken, isOwned);
}

Map<std::string, int> EvoRequiredTokenInfo::GetRequiredTokenAmounts() const
{
    Map<std::string, int> amounts;
    for (const List<RequiredTokenInfo>* tokens : {&MainToken, &SecondaryToken})
        for (const RequiredTokenInfo& token : *tokens) amounts.Make(token.TokenID) += token.Amount;
    return amounts;
}

List<Ptr<TokenData>> EvoRequiredTokenInfo::GetCombinedSortedTokens() const
{
    List<Ptr<TokenData>> all;
    for (const List<RequiredTokenInfo>* tokens : {&MainToken, &SecondaryToken}) {
        auto first = long(all.size());
        for (const RequiredTokenInfo& token : *tokens)
            if (Ptr<TokenData> row = TokenDataManager::Instance().GetData(token.TokenID)) all.Add(row);
        std::stable_sort(
            all.begin() + first, all.end(), [](const Ptr<TokenData>& a, const Ptr<TokenData>& b) { return a->Rarity > b->Rarity; });
    }
    return all;
}
