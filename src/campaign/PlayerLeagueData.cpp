/*
 * Reads the leagues and their objectives from their tables and answers questions about them. The
 * readers copy the columns much as they stand, with rewards as text and objectives and offers as
 * ids. Only when a caller asks are the ids looked up in their own managers and the texts turned
 * into reward entries, so reading a row needs no other table.
 */
#include "campaign/PlayerLeagueData.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "items/RewardEntry.h"
#include "store/OffersDataManager.h"

// "SoftCurrency:500"; without a number it is one.
static DailyMissionMilestoneRewardEntry ReadReward(std::string_view text)
{
    // Spaces around the whole text are cut off first. The quantity starts at 1 and is read only if
    // there is a second piece: "SoftCurrency" alone gives 1, and pieces after the second are
    // ignored.
    const List<std::string> pieces = Split(Trim(text), ':');
    DailyMissionMilestoneRewardEntry reward{pieces[0], 1};
    if (pieces.size() > 1) TryParseNumber(pieces[1], reward.quantity);
    return reward;
}

List<Ptr<RewardEntry>> GenerateRewards(const RewardTexts& texts)
{
    // The entries are new at each call and follow the order of the texts; an id that comes twice
    // gives two entries.
    List<Ptr<RewardEntry>> rewards;
    for (const std::string& text : texts) {
        const auto [id, amount] = ReadReward(text);
        rewards.Add(New<RewardEntry>(id, amount));
    }
    return rewards;
}

// Appends to the list and does not clear it, so it should run once for each row object. A column
// that holds no list leaves it as it was.
template <class T>
static void ReadList(const Record& record, std::string_view column, List<T>& list)
{
    const Value values = record.Find(column);
    if (!values.IsList()) return;
    for (const Value& value : values.List()) list.Add(value.To<T>());
}

BATCH_TABLE(11, PlayerLeagueDataManager, "db_PlayerLeague.json", TableFormat::NewJson)
COLUMNS(PlayerLeagueData)
{
    // The id doubles as the level, which MaxLeagueLevel() compares: "7" gives 7, and an id that is
    // no number gives 1.
    COLUMN("ID", ID)
    if (!TryParseNumber(ID, Level)) Level = 1;
    COLUMN("LeaguePoint", LeaguePoint)
    ReadList(record, "ObjID", ObjID);
    ReadList(record, "DailyMissionIDs", DailyMissionID);
    ReadList(record, "DailyMissionReward", DailyMissionReward);
    ReadList(record, "MilestoneMissionPoint", MilestonePoint);
    ReadList(record, "MilestoneRewards", MilestoneReward);
    COLUMN("NormalGachaID", NormalGachaID)
    COLUMN("PremiumGachaID", PremiumGachaID)
    COLUMN("OneTimeOfferID", OneTimeOfferID)
    ReadList(record, "RBEIDs", RBEIDs);
    ReadList(record, "RBEDuration", RBEDuration);
    ReadList(record, "RBEDelay", RBEDelay);
    ReadList(record, "LTTourIDs", LTTourIDs);
    ReadList(record, "LTTourDuration", LTTourDuration);
    ReadList(record, "LTTourDelay", LTTourDelay);
    ReadList(record, "RetroactiveRewards", m_retroactiveRewards);
    ReadList(record, "LeagueRewards", m_leagueRewards);
    COLUMN("ProgressReq", ProgressReq)
    COLUMN("RosterCountReq", RosterCountReq)
    COLUMN("RosterTalentReq", RosterTalentReq)
    COLUMN("FreeBagID", FreeBagID)
    COLUMN("DailyStreakMultiplier", DailyStreakMultiplier)
    ReadList(record, "DailyStreakBonus", DailyStreakBonus);
    ReadList(record, "FreeBagRewards", m_freeBagRewards);
    COLUMN("FreeBagTPAmount", FreeBagTPAmount)
}

List<Ptr<LeagueObjectiveData>> PlayerLeagueData::GetLeagueObjectiveDatas() const
{
    // Ids without a row are left out, so the result may be shorter than ObjID and its places need
    // not match.
    List<Ptr<LeagueObjectiveData>> objectives;
    for (const std::string& id : ObjID)
        if (Ptr<LeagueObjectiveData> objective = LeagueObjectiveDataManager::Instance().GetData(id)) objectives.Add(objective);
    return objectives;
}

Ptr<OffersData> PlayerLeagueData::GetLeagueUpOnetimeOffer() const { return OffersDataManager::Instance().GetData(OneTimeOfferID); }

const List<List<DailyMissionMilestoneRewardEntry>>& PlayerLeagueData::DailyMissionMilestoneReward() const
{
    // The texts are taken apart at the first call and then kept, so a later change to
    // MilestoneReward would not show.
    if (!m_milestoneRewards.empty()) return m_milestoneRewards;
    for (const std::string& milestone : MilestoneReward) {
        List<DailyMissionMilestoneRewardEntry>& rewards = m_milestoneRewards.emplace_back();
        // An empty milestone keeps its empty list, so that the places still match those of
        // MilestoneReward. A text such as "A:5;B" gives two rewards, 5 of A and 1 of B.
        if (milestone.empty()) continue;
        for (const std::string& reward : Split(milestone, ';')) rewards.Add(ReadReward(reward));
    }
    return m_milestoneRewards;
}

int PlayerLeagueDataManager::MaxLeagueLevel() const
{
    // Looks at all rows, so their order does not matter; an empty table gives 0.
    int highest = 0;
    for (int i = 0; i < GetDataCount(); ++i) highest = std::max(highest, GetData(i)->Level);
    return highest;
}

BATCH_TABLE(12, LeagueObjectiveDataManager, "db_LeagueObjective.json", TableFormat::NewJson)
COLUMNS(LeagueObjectiveData)
{
    COLUMN("ID", ID)
    COLUMN("Title", m_title)
    COLUMN("Desc", m_desc)
    COLUMN("ReqAmount", ReqAmount)
    ReadList(record, "Rewards", m_rewards);
    COLUMN("Deeplink", Deeplink)
    COLUMN("Condition", Condition)
    if (Condition == "earnLP") LeagueObjectiveConditionEnum = LeagueObjectiveCondition::EarnLP;
    if (Condition == "win") LeagueObjectiveConditionEnum = LeagueObjectiveCondition::Win;
}
std::string LeagueObjectiveData::Title() const { return ZQXLocalization::Get(m_title); }
std::string LeagueObjectiveData::Desc() const { return ZQXLocalization::Get(m_desc); }

TABLE(PlayerRankRewardsDataManager, "db_PlayerRankRewards.json", TableFormat::NewJson)
COLUMNS(PlayerRankRewardsData)
{
    int rank = 0;
    COLUMN("Level", rank)
    ID = std::to_string(rank);
    for (std::string_view kind : {"Reward", "Token"}) {
        for (int i = 1; i <= 4; ++i)
            if (std::string reward = record.Text(std::string(kind) + std::to_string(i)); !reward.empty()) m_rewards.Add(reward);
    }
    if (std::string unlocks = record.Text("Unlocks"); !unlocks.empty()) Unlock = Split(unlocks, ',');
    COLUMN("Description", Description)
}
