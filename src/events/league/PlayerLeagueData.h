#pragma once
#include "campaign/RewardTexts.h"
#include "data/DataManager.h"

class LeagueObjectiveData;
class OffersData;

struct DailyMissionMilestoneRewardEntry {
    std::string itemID;
    int quantity = 0;
};

// One league: what it asks for and what it gives.
class PlayerLeagueData {
public:
    std::string ID;
    int Level = 1, LeaguePoint = 0;
    List<std::string> ObjID, DailyMissionID;
    List<int> DailyMissionReward, MilestonePoint; // of the mission, of the milestone at the same place
    RewardTexts MilestoneReward;                  // several of one milestone are joined by ";"
    std::string NormalGachaID, PremiumGachaID, OneTimeOfferID;
    List<std::string> RBEIDs, LTTourIDs;
    List<int> RBEDuration, RBEDelay, LTTourDuration, LTTourDelay;
    std::string FreeBagID, ProgressReq;
    int RosterCountReq = 0, RosterTalentReq = 0, DailyStreakMultiplier = 0, FreeBagTPAmount = 0;
    List<std::string> DailyStreakBonus;
    void Populate(const Record& record);

    List<Ptr<RewardEntry>> GetLeagueRewardEntries() const { return GenerateRewards(m_leagueRewards); }
    List<Ptr<RewardEntry>> GetFreeBagRewardsEntries() const { return GenerateRewards(m_freeBagRewards); }
    List<Ptr<RewardEntry>> GetLeagueRetroactiveRewardEntries() const { return GenerateRewards(m_retroactiveRewards); }
    List<Ptr<LeagueObjectiveData>> GetLeagueObjectiveDatas() const;
    Ptr<OffersData> GetLeagueUpOnetimeOffer() const;
    const List<List<DailyMissionMilestoneRewardEntry>>& DailyMissionMilestoneReward() const; // a list for each milestone

private:
    RewardTexts m_retroactiveRewards, m_leagueRewards, m_freeBagRewards;
    mutable List<List<DailyMissionMilestoneRewardEntry>> m_milestoneRewards;
};
class PlayerLeagueDataManager : public DataManager<PlayerLeagueData> {
    TABLE_MANAGER(PlayerLeagueDataManager)
public:
    int MaxLeagueLevel() const;
};
