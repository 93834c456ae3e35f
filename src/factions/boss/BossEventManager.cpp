/*
 * Keeps the current boss event and moves it from phase to phase by the server's clock.
 * ParseEventData stores the record and chooses which time to wait for; OnFrame watches the clock,
 * and EndWait tells badges and listeners and sets the next wait. The last wait leads to
 * FinishEvent, which drops the record and asks for another. The phase queries store nothing: they
 * compare the current time with the record. BossEventUnlocked arrives separately, through
 * ParseUserData.
 */
#include "factions/boss/BossEventManager.h"

#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/system/Clock.h"
#include "factions/boss/BossAbilityItem.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/FactionBossRequests.h"
#include "factions/boss/FBLeaderboardManager_R55.h"
#include "factions/boss/FBQOLManager_R55.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/ResetBossDiffDefeated_R55.h"
#include "factions/FactionEvents.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"

DESCRIBE(BossEventManager)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads); // after a battle its phase decides where the player goes
}

// ---- The record

static List<std::string> ReadIds(const Value& event, std::string_view key)
{
    // A missing key, or one that holds no list, gives an empty list.
    List<std::string> ids;
    if (const Value* list = event.Find(key); list && list->IsList())
        for (const Value& id : list->List()) ids.Add(id.To<std::string>());
    return ids;
}

BossEventData BossEventData::Read(const Value& event)
{
    const auto time = [&](std::string_view key) { return TFUtils::LoadLong(event, key); };
    // The phases come as points in time, but b1 is a length added to the battle's end: a6 = 1000
    // and b1 = 200 give EventEndTime 1200. The mere presence of fn sets the lock.
    return {.ID = TFUtils::LoadString(event, "ID", ""),
        .BossIDList = ReadIds(event, "a0"),
        .ScoutMissionIDs = ReadIds(event, "a7"),
        .LeaderboardIDs = ReadIds(event, "b2"),
        .PersonalQOLID = TFUtils::LoadString(event, "a9", ""),
        .FactionQOLIDs = ReadIds(event, "a10"),
        .FactionQuestMSUnlock = TFUtils::LoadInt(event, "a8", -1),
        .IsBattlePhaseLocked = event.Contains("fn"),
        .TiedFactionName = TFUtils::LoadString(event, "fn", ""),
        .Phase1StartTime = time("a1"),
        .Phase1EndTime = time("a2"),
        .Phase2StartTime = time("a3"),
        .Phase2EndTime = time("a4"),
        .Phase3StartTime = time("a5"),
        .Phase3EndTime = time("a6"),
        .EventEndTime = time("a6") + time("b1")};
}

// ---- By the server's clock

BossEventManager::Phase BossEventManager::GetCurrentEventPhase() const
{
    if (!currentBossEvent) return Phase::None;
    const BossEventData& event = *currentBossEvent;
    const int64_t now = TFUtils::EpochTime();
    // The tests run in order of time, so each relies on the earlier ones having failed. An end
    // time still belongs to its phase: with Phase2EndTime 200 and Phase3StartTime 300, 200 is
    // ScoutMission, 201 to 299 ScoutMissionEnded and 300 BattleBoss.
    if (now < event.Phase1StartTime) return Phase::None;
    if (now <= event.Phase1EndTime) return Phase::FactionGroupQuest;
    if (now < event.Phase2StartTime) return Phase::ScoutMissionNotStarted;
    if (now <= event.Phase2EndTime) return Phase::ScoutMission;
    if (now < event.Phase3StartTime) return Phase::ScoutMissionEnded;
    if (now <= event.Phase3EndTime) return Phase::BattleBoss;
    return now < event.EventEndTime ? Phase::ReviewPeriod : Phase::None;
}

bool BossEventManager::IsActive() const
{
    const int64_t now = TFUtils::EpochTime();
    return currentBossEvent && now >= currentBossEvent->Phase1StartTime && now <= currentBossEvent->EventEndTime;
}

bool BossEventManager::IsBossEventPlayable() const
{
    const Phase phase = GetCurrentEventPhase();
    return phase != Phase::None && phase != Phase::ReviewPeriod;
}

bool BossEventManager::InScoutMissionPhase() const
{
    const Phase phase = GetCurrentEventPhase();
    return phase == Phase::ScoutMission || phase == Phase::ScoutMissionEnded;
}

int64_t BossEventManager::GetBossBattleStartTime() const { return currentBossEvent ? currentBossEvent->Phase3StartTime : -1; }

std::optional<int64_t> BossEventManager::GetTimeUntilBattlePhaseStart() const
{
    const Ptr<AllianceData> faction = AllianceManager::HasInstance() ? AllianceManager::Instance()->PlayerAlliance : nullptr;
    // Without an event the start is -1, so this turns negative and no time is returned.
    const int64_t left = GetBossBattleStartTime() - TFUtils::EpochTime();
    if (!BossEventUnlocked || !currentBossEvent || !faction || !faction->hasRealAllianceName() || left <= 0) return std::nullopt;
    return left;
}

// ---- Its bosses

// The next event brings others.
const List<Ptr<BossItem>>& BossEventManager::GetActiveBosses()
{
    // The items are made again only when the IDs differ, so repeated calls give the same objects.
    // A rebuild empties the very list that callers hold by reference. Without an event the last
    // list stays.
    if (!currentBossEvent || m_activeBossIDs == currentBossEvent->BossIDList) return activeBosses;
    activeBosses.clear();
    m_activeBossIDs = currentBossEvent->BossIDList;
    for (const std::string& id : m_activeBossIDs)
        if (const Ptr<BossData> row = BossDataManager::Instance().GetData(id)) activeBosses.Add(New<BossItem>(row));
    return activeBosses;
}

// As the easiest boss comes first, the first match is the easiest that fits. If none fits, the
// hardest is returned, so a result does not prove a match. An empty list gives null.
template <class P>
static Ptr<BossItem> FirstOrLast(const List<Ptr<BossItem>>& bosses, P matches)
{
    for (const Ptr<BossItem>& boss : bosses)
        if (matches(*boss)) return boss;
    return bosses.empty() ? nullptr : bosses.back();
}
Ptr<BossItem> BossEventManager::GetHighestLevelBoss()
{
    return FirstOrLast(GetActiveBosses(), [](const BossItem&) { return false; });
}
Ptr<BossItem> BossEventManager::GetMinimumLevelBossByAttribute(std::string_view attributeId)
{
    return FirstOrLast(GetActiveBosses(), [&](const BossItem& boss) { return std::ranges::count(boss.Form->Attributes, attributeId) > 0; });
}
Ptr<BossItem> BossEventManager::GetMinimumLevelBossByAbility(std::string_view abilityId)
{
    return FirstOrLast(GetActiveBosses(), [&](const BossItem& boss) {
        return std::ranges::any_of(boss.UniqueBossAbilityItems, [&](const Ptr<BossAbilityItem>& move) { return move->Exist(abilityId); });
    });
}

// ---- Waiting for the next phase

void BossEventManager::OnFrame()
{
    constexpr int kFar = 10, kNear = 1; // seconds between two looks at the clock
    if (m_wait == Wait::None || (totalElapsedSeconds += Clock::GameDelta()) <= float(timeLoop)) return;
    totalElapsedSeconds = 0;
    // With 25 seconds left the next look comes after 10 seconds, at about 15 left again after 10,
    // and at about 5 left after one. Zero left still waits, because an end time belongs to its
    // phase. Without a record -1 ends the wait.
    const int64_t left = currentBossEvent ? EndOf(m_wait) - TFUtils::EpochTime() : -1;
    if (left >= 0) timeLoop = left > kFar ? kFar : kNear;
    else EndWait();
}

int64_t BossEventManager::EndOf(Wait wait) const
{
    // The caller must have checked currentBossEvent. A wait is named after what it waits for, so
    // ScoutMission ends at Phase2StartTime, when scouting begins.
    switch (wait) {
    case Wait::ScoutMission: return currentBossEvent->Phase2StartTime;
    case Wait::BattleBoss: return currentBossEvent->Phase3StartTime;
    case Wait::BattleBossEnd: return currentBossEvent->Phase3EndTime;
    default: return currentBossEvent->EventEndTime;
    }
}

void BossEventManager::EndWait()
{
    // The wait is cleared first, so that a branch below can set the following one and a missing
    // event leaves none running.
    const Wait over = std::exchange(m_wait, Wait::None);
    if (!currentBossEvent) return;
    switch (over) {
    case Wait::ScoutMission:
        if (TFUtils::EpochTime() < currentBossEvent->Phase3StartTime) m_wait = Wait::BattleBoss;
        // Badges and listeners are told from the callback, not at once. It ignores the success
        // flag, so a reported failure does not hold the news back. While the event is locked,
        // neither is told.
        if (BossEventUnlocked)
            Multiplayer::GetScoutMissionData(Bind(this,
                                                 [](BossEventManager& self, bool, const Value&) {
                                                     self.TellBadges(News::ScoutingBegins);
                                                     self.OnScoutMissionPhaseStart();
                                                 }))
                ->AlsoIfLost()
                ->Execute();
        break;
    case Wait::BattleBoss:
        // The next wait is set without a look at the clock. If the battle is already over as well,
        // the next look in OnFrame finds that out, so its end is still told after its start.
        m_wait = Wait::BattleBossEnd;
        TellBadges(News::BattleBegins);
        OnBattleBossPhaseStart();
        break;
    case Wait::BattleBossEnd:
        m_wait = Wait::EventEnd;
        TellBadges(News::BattleEnds);
        OnBattleBossPhaseEnd();
        break;
    default: FinishEvent();
    }
}

// ---- What the server sends

void BossEventManager::ParseEventData(const Value& event)
{
    previousEventID = TFUtils::LoadString(event, "pID", "");
    previousLeaderBossIDs = ReadIds(event, "pb2");
    currentBossEvent = New<BossEventData>(BossEventData::Read(event));
    if (const Ref<FBLeaderboardManager_R55>& ranks = FBLeaderboardManager_R55::Instance()) ranks->ParseRankReward();
    FBLobbyManager_R53::ResetBossDiffDefeteadWarning::OnParseBossEventData(*currentBossEvent);

    const Phase phase = GetCurrentEventPhase();
    const int64_t now = TFUtils::EpochTime();
    if (BossEventUnlocked && (InScoutMissionPhase() || phase == Phase::BattleBoss)) GetScoutMissionData();
    // The wait is for the first of these times still ahead. Phases already begun are not
    // announced: a record that arrives in mid-battle waits for BattleBossEnd, and
    // OnBattleBossPhaseStart is not raised for it here.
    if (now < currentBossEvent->Phase2StartTime) m_wait = Wait::ScoutMission;
    else if (now < currentBossEvent->Phase3StartTime) m_wait = Wait::BattleBoss;
    else if (now < currentBossEvent->Phase3EndTime) m_wait = Wait::BattleBossEnd;
    else if (now < currentBossEvent->EventEndTime) m_wait = Wait::EventEnd;
    totalElapsedSeconds = 0;
    GetActiveBosses();
    if (!IsActive()) return;
    InitFactionBossBadge();
    TellBadges(News::Event);
}

// The highest levels, by the style of the superstar
static List<int> ReadLevels(const Value& data, std::string_view key)
{
    // The four zeros stand when the key is missing. The assignment comes after the reading, so a
    // throw there leaves them untouched.
    List<int> levels = {0, 0, 0, 0};
    Guarded("levels of the boss", [&] { levels = TFUtils::TryLoadList<int>(data, key).value_or(levels); });
    return levels;
}

void BossEventManager::ParseUserData(const Value& data)
{
    if (const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance()) {
        lobby->Region = TFUtils::LoadString(data, "region", "");
        lobby->ParseHighestBossDiff(ReadLevels(data, "hb"));
        lobby->ParseClaimedOTR(ReadLevels(data, "OTR"));
    }
    BossEventUnlocked = TFUtils::LoadBool(data, "unlocked", false);
    PrivateIP = TFUtils::LoadString(data, "private_ip", "");
}

void BossEventManager::GetActiveEvent(MessageCallback callback) { Multiplayer::GetActiveFactionBossEvent(std::move(callback))->Execute(); }
void BossEventManager::GetScoutMissionData(MessageCallback callback) { Multiplayer::GetScoutMissionData(std::move(callback))->Execute(); }
void BossEventManager::GetBoostRewards(MessageCallback callback) { Multiplayer::GetFactionBossBoostReward(std::move(callback))->Execute(); }

void BossEventManager::HandleBoostReward(const Value& data)
{
    // Without this key the present boosts stay, whereas the leaderboard's boost is handed on even
    // when missing, as an empty string.
    if (data.Contains("qol_boost")) FBQOLManager_R55::Instance().PopulateQOLBoost(ReadIds(data, "qol_boost"));
    if (const Ref<FBLeaderboardManager_R55>& ranks = FBLeaderboardManager_R55::Instance())
        ranks->PopulateFactionFeudRewardBoost(TFUtils::LoadString(data, "lb_boost", ""));
}

// The event of another faction may be at another point.
void BossEventManager::OnFactionUpdated()
{
    // The requests are nested so that each goes out after the answer to the one before. The old
    // QOL boosts are cleared before new ones are asked for, since HandleBoostReward leaves them
    // alone when the data has none.
    GetActiveEvent(Bind(this, [](BossEventManager& self, bool success, const Value&) {
        if (!success || !self.currentBossEvent) return;
        self.GetScoutMissionData(Bind(&self, [](BossEventManager& events, bool, const Value&) {
            if (const Ref<FBLeaderboardManager_R55>& ranks = FBLeaderboardManager_R55::Instance()) ranks->CheckAndGetLeaderboard();
            FBQOLManager_R55::Instance().ClearQOLBoost();
            events.GetBoostRewards();
        }));
    }));
}

void BossEventManager::FinishEvent()
{
    // The record goes first, so that whoever is called below already finds no event and
    // Phase::None.
    currentBossEvent = nullptr;
    FBQOLManager_R55::Instance().ClearQOLBoost();
    if (const Ref<FBLeaderboardManager_R55>& ranks = FBLeaderboardManager_R55::Instance()) ranks->factionFeudBoostRewardIDs.clear();
    GetBoostRewards();
    // The badges must hear this before their pointers are dropped, as TellBadges passes over empty
    // ones.
    TellBadges(News::EventEnds);
    bossShopBadge = nullptr;
    groupFactionQuestBadge = nullptr;
    playerJoinRoomBadge = nullptr;
    scoutMissionBadge = nullptr;
    OnEventEnd();
    GetActiveEvent(); // the next one may have begun
}
