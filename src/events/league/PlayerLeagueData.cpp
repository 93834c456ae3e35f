#include "events/league/PlayerLeagueData.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "events/league/LeagueObjectiveData.h"
#include "store/offers/OffersDataManager.h"

BATCH_TABLE(11, PlayerLeagueDataManager, "db_PlayerLeague.json", TableFormat::NewJson)
COLUMNS(PlayerLeagueData)
{
    COLUMN("ID", ID)
    if (!TryParseNumber(ID, Level)) Level = 1;
    COLUMN("LeaguePoint", LeaguePoint)
    COLUMN("ObjID", ObjID)
    COLUMN("DailyMissionIDs", DailyMissionID)
    COLUMN("DailyMissionReward", DailyMissionReward)
    COLUMN("MilestoneMissionPoint", MilestonePoint)
    COLUMN("MilestoneRewards", MilestoneReward)
    COLUMN("NormalGachaID", NormalGachaID)
    COLUMN("PremiumGachaID", PremiumGachaID)
    COLUMN("OneTimeOfferID", OneTimeOfferID)
    COLUMN("RBEIDs", RBEIDs)
    COLUMN("RBEDuration", RBEDuration)
    COLUMN("RBEDelay", RBEDelay)
    COLUMN("LTTourIDs", LTTourIDs)
    COLUMN("LTTourDuration", LTTourDuration)
    COLUMN("LTTourDelay", LTTourDelay)
    COLUMN("RetroactiveRewards", m_retroactiveRewards)
    COLUMN("LeagueRewards", m_leagueRewards)
    COLUMN("ProgressReq", ProgressReq)
    COLUMN("RosterCountReq", RosterCountReq)
    COLUMN("RosterTalentReq", RosterTalentReq)
    COLUMN("FreeBagID", FreeBagID)
    COLUMN("DailyStreakMultiplier", DailyStreakMultiplier)
    COLUMN("DailyStreakBonus", DailyStreakBonus)
    COLUMN("FreeBagRewards", m_freeBagRewards)
    COLUMN("FreeBagTPAmount", FreeBagTPAmount)
}

List<Ptr<LeagueObjectiveData>> PlayerLeagueData::GetLeagueObjectiveDatas() const
{
    List<Ptr<LeagueObjectiveData>> objectives;
    for (const std::string& id : ObjID)
        if (Ptr<LeagueObjectiveData> objective = LeagueObjectiveDataManager::Instance().GetData(id)) objectives.Add(objective);
    return objectives;
}

Ptr<OffersData> PlayerLeagueData::GetLeagueUpOnetimeOffer() const { return OffersDataManager::Instance().GetData(OneTimeOfferID); }

const List<List<DailyMissionMilestoneRewardEntry>>& PlayerLeagueData::DailyMissionMilestoneReward() const
{
    if (!m_milestoneRewards.empty()) return m_milestoneRewards;
    for (const std::string& milestone : MilestoneReward) {
        List<DailyMissionMilestoneRewardEntry>& rewards = m_milestoneRewards.emplace_back();
        if (milestone.empty()) continue;
        for (const std::string& text : Split(milestone, ';')) {
            const auto [id, amount] = ReadRewardText(text);
            rewards.Add({id, amount});
        }
    }
    return m_milestoneRewards;
}

int PlayerLeagueDataManager::MaxLeagueLevel() const
{
    int highest = 0;
    for (int i = 0; i < GetDataCount(); ++i) highest = std::max(highest, GetData(i)->Level);
    return highest;
}
