/*
 * Reads what each player rank brings; the rewards stay text until Rewards() is called.
 */
#include "campaign/PlayerRankRewardsData.h"

#include "engine/core/Text.h"

TABLE(PlayerRankRewardsDataManager, "db_PlayerRankRewards.json", TableFormat::NewJson)
COLUMNS(PlayerRankRewardsData)
{
    constexpr int kColumnsOfAKind = 4;
    int rank = 0;
    COLUMN("Level", rank)
    ID = std::to_string(rank);
    // Reward1 to Reward4 come first, then Token1 to Token4; empty columns take no place in the
    // list.
    for (std::string_view kind : {"Reward", "Token"}) {
        for (int i = 1; i <= kColumnsOfAKind; ++i)
            if (std::string reward = record.Text(std::string(kind) + std::to_string(i)); !reward.empty()) m_rewards.Add(reward);
    }
    if (std::string unlocks = record.Text("Unlocks"); !unlocks.empty()) Unlock = Split(unlocks, ',');
    COLUMN("Description", Description)
}
