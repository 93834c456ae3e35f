#pragma once
#include "campaign/RewardTexts.h"
#include "data/DataManager.h"

ENUM(LeagueObjectiveCondition, NotDefined = 0, EarnLP, Win)

// Something to reach within a league.
class LeagueObjectiveData {
public:
    std::string ID, Deeplink, Condition;
    int ReqAmount = 0;
    LeagueObjectiveCondition LeagueObjectiveConditionEnum = LeagueObjectiveCondition::NotDefined;
    void Populate(const Record& record);

    std::string Title() const;
    std::string Desc() const;
    List<Ptr<RewardEntry>> RewardEntries() const { return GenerateRewards(m_rewards); }

private:
    std::string m_title, m_desc;
    RewardTexts m_rewards;
};
class LeagueObjectiveDataManager : public DataManager<LeagueObjectiveData> {
    TABLE_MANAGER(LeagueObjectiveDataManager)
};
