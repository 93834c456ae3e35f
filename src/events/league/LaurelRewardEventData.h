#pragma once
#include "data/DataManager.h"
#include "events/league/LaurelRewardEntry.h"

// A track of rewards along the manager's points. Everybody gets the normal ones, subscribers the premium ones as well.
class LaurelRewardEventData {
public:
    void Populate(const Record& record);

    std::string ID;
    List<int> LaurelPoints; // what each milestone takes, ascending
    // A list for each milestone, which may be empty.
    const List<List<LaurelRewardEntry>>& NormalRewards() const;
    const List<List<LaurelRewardEntry>>& PremiumRewards() const;

private:
    List<std::string> normalRewardsData, premiumRewardsData;
    mutable List<List<LaurelRewardEntry>> m_normalRewards, m_premiumRewards;
};

class LaurelRewardEventDataManager : public DataManager<LaurelRewardEventData> {
    TABLE_MANAGER(LaurelRewardEventDataManager)
};
