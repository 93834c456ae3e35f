#pragma once
#include "campaign/RewardTexts.h"
#include "data/DataManager.h"

// What a rank of the player brings.
class PlayerRankRewardsData {
public:
    std::string ID, Description; // the rank; a text key
    List<std::string> Unlock;
    void Populate(const Record& record);
    List<Ptr<RewardEntry>> Rewards() const { return GenerateRewards(m_rewards); }

private:
    RewardTexts m_rewards;
};
class PlayerRankRewardsDataManager : public DataManager<PlayerRankRewardsData> {
    TABLE_MANAGER(PlayerRankRewardsDataManager)
public:
    Ptr<PlayerRankRewardsData> GetRewardData(int rank) { return GetData(std::to_string(rank)); }
};
