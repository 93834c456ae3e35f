#include "factions/boss/FBLeaderboardManager_R55.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffData.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/system/Clock.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossLeaderboardData.h"
#include "factions/boss/FactionBossBoostData.h"
#include "factions/boss/FactionBossRequests.h"
#include "factions/FactionEvents.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "net/Granted.h"

DESCRIBE(FBLeaderboardManager_R55)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads); // battles ask it, too
}

// ---- Rankings

FactionLeaderboardDataR55::FactionLeaderboardDataR55(const Value& record)
    : ID(TFUtils::LoadString(record, "id", "")),
      Name(TFUtils::LoadString(record, "name", "")),
      FlagImage(TFUtils::LoadString(record, "symbol", "")),
      Rank(TFUtils::LoadInt(record, "rank", 0)),
      Tier(TFUtils::LoadInt(record, "level", 0)),
      MemberNumber(TFUtils::LoadInt(record, "memberCount", 0)),
      Score(TFUtils::LoadInt(record, "score", 0))
{
}
MemberLeaderboardDataR55::MemberLeaderboardDataR55(const Value& record)
    : ID(TFUtils::LoadString(record, "id", "")),
      Name(TFUtils::LoadString(record, "name", "")),
      Role(TFUtils::LoadString(record, "role", "")),
      Rank(TFUtils::LoadInt(record, "rank", 0)),
      Score(TFUtils::LoadInt(record, "score", 0))
{
}

static std::string OwnFactionID()
{
    return AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance->ID : std::string();
}

// The event that is fought, or else the last one.
static std::string RankedEventID()
{
    const BossEventManager& events = *BossEventManager::Instance();
    const BossEventManager::Phase phase = events.GetCurrentEventPhase();
    const bool isFought = phase == BossEventManager::Phase::BattleBoss || phase == BossEventManager::Phase::ReviewPeriod;
    return isFought && events.BossEventUnlocked ? events.currentBossEvent->ID : events.previousEventID;
}

void FBLeaderboardManager_R55::CheckAndGetLeaderboard()
{
    const double now = Clock::Real();
    const bool isFresh =
        lastTimeRequestLeaderboard > 0 && now - lastTimeRequestLeaderboard <= MiscParams::Instance().FactionBossLeaderBoardIntervalSeconds;
    if (isFresh && m_rankedEvent == RankedEventID() && m_rankedFaction == OwnFactionID()) return;
    GetLeaderboard();
    lastTimeRequestLeaderboard = now;
}

void FBLeaderboardManager_R55::GetLeaderboard()
{
    const std::string id = RankedEventID(), faction = OwnFactionID();
    if (m_rankedEvent != id || m_rankedFaction != faction) { // of another event or faction nothing holds any more
        m_rankedEvent = id;
        m_rankedFaction = faction;
        lstExternalFactionData.clear();
        lstInternalFactionData.clear();
        playerFactionData.reset();
        playerData.reset();
    }
    if (!id.empty()) Multiplayer::GetFactionBossLeaderboard(id)->Execute();
}

template <class Row>
static List<Row> ReadRanking(const Value& rows, const std::string& own, std::optional<Row>& found)
{
    List<Row> all;
    for (const Value& record : rows.List()) {
        if (!record.IsMap()) continue;
        all.Add(Row(record));
        if (all.back().ID == own) found = all.back();
    }
    return all;
}

void FBLeaderboardManager_R55::ParseDataServer(const Value& rankings)
{
    if (const Value all = TFUtils::TryLoadList(rankings, "external_lb"); all.IsList())
        lstExternalFactionData = ReadRanking(all, OwnFactionID(), playerFactionData);
    if (const Value all = TFUtils::TryLoadList(rankings, "internal_lb"); all.IsList())
        lstInternalFactionData = ReadRanking(all, PlayerInfoScript::Player().ID, playerData);
    ICMultiplayerEvent::OnGetFactionBossLeaderboardSuccess();
}

bool FBLeaderboardManager_R55::IsPlayerFactionInTop100() const
{
    return lstExternalFactionData.Any([own = OwnFactionID()](const FactionLeaderboardDataR55& one) { return one.ID == own; });
}

static void OnBossRanking(MessageCursor data)
{
    if (data.Current().IsMap() && FBLeaderboardManager_R55::Instance())
        FBLeaderboardManager_R55::Instance()->ParseDataServer(data.Current());
}
static void OnBossBoosts(MessageCursor data)
{
    if (data.Current().IsMap() && BossEventManager::Instance()) BossEventManager::Instance()->HandleBoostReward(data.Current());
}
static const bool s_addedRanks = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(ICMPMessageType::GET_FACTION_BOSS_LEADERBOARD, Granted(OnBossRanking));
    hub.On(ICMPMessageType::GET_FACTION_FEUD_BOOSTS, Granted(OnBossBoosts));
});

// ---- Prizes

static List<Ptr<BossLeaderboardData>> FindPrizes(const List<std::string>& ids)
{
    List<Ptr<BossLeaderboardData>> rows;
    for (const std::string& id : ids)
        if (const Ptr<BossLeaderboardData> row = BossLeaderboardDataManager::Instance().GetData(id)) rows.Add(row);
    return rows;
}
void FBLeaderboardManager_R55::ParseRankReward()
{
    const BossEventManager& events = *BossEventManager::Instance();
    if (!events.currentBossEvent) return;
    listLeaderBoardData = FindPrizes(events.currentBossEvent->LeaderboardIDs);
    listPreviousLeaderBoardData = FindPrizes(events.previousLeaderBossIDs);
}

std::string FBLeaderboardManager_R55::GetFactionWarBoostID() const
{
    if (!playerData) return {};
    const Ptr<BossLeaderboardData> row = listLeaderBoardData.Find(
        [&](const Ptr<BossLeaderboardData>& one) { return one->MinRank <= playerData->Rank && playerData->Rank <= one->MaxRank; });
    return row ? row->FactionWarBoostID : "";
}

// ---- Boosts

BuffList FBLeaderboardManager_R55::MakeBuffs(const List<std::string>& boosts)
{
    BuffList buffs;
    for (const std::string& id : boosts)
        if (const Ptr<BoostData> row = BoostDataManager::Instance().GetData(id)) buffs.Add(New<BuffData>(BoostItem(row)));
    return buffs;
}
BuffList FBLeaderboardManager_R55::GetFactionBossBoosts(std::string_view boostSetID)
{
    const Ptr<FactionBossBoostData> row = FactionBossBoostDataManager::Instance().GetData(boostSetID);
    return row ? MakeBuffs(row->BoostIDs) : BuffList();
}
void FBLeaderboardManager_R55::PopulateFactionFeudRewardBoost(std::string_view boostSetID)
{
    if (boostSetID.empty()) return;
    if (const Ptr<FactionBossBoostData> row = FactionBossBoostDataManager::Instance().GetData(boostSetID))
        factionFeudBoostRewardIDs = row->BoostIDs;
}
