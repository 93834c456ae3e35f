#include "factions/boss/ScoutMissionManager.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossReports.h"
#include "factions/boss/FactionBossRequests.h"
#include "factions/boss/FBScoutMissionBadge_R55.h"
#include "factions/boss/ScoutBoostItem.h"
#include "factions/boss/ScoutMissionData.h"
#include "factions/boss/ScoutMissionInfo.h"
#include "factions/FactionEvents.h"
#include "net/Granted.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

DESCRIBE(ScoutMissionManager)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads); // battles ask it, too
}

using enum ScoutMissionState;

static Ptr<FBScoutMissionBadge_R55> ScoutBadge() { return BossEventManager::Instance()->scoutMissionBadge; }

Ptr<ScoutMissionInfo> ScoutMissionManager::GetScoutMissionInfo(int day) const
{
    return day >= 0 && day < allMissions.Count() ? allMissions[size_t(day)] : nullptr;
}

List<ScoutBoostInfo> ScoutMissionManager::GetScoutBoostInfo() const
{
    List<ScoutBoostInfo> boosts;
    for (const Mission& mission : allMissions) {
        if (!mission->scoutBoostItem) continue;
        const bool isMissing = !mission->assignedWrestler || mission->mileStoneIdx < 0 || !mission->tiedFactionName.empty();
        boosts.Add({mission->scoutBoostItem, isMissing});
    }
    return boosts;
}

// ---- What the player does

void ScoutMissionManager::SetWrestler(const Ptr<WrestlerItem>& superstar)
{
    const Mission mission = GetTodayMission();
    if (!mission || !superstar) return;
    const int talent = mission->GetNewTalent(*superstar); // until the server tells the real one
    mission->assignedWrestler = superstar;
    mission->state = PARTICIPATED;
    joined = New<ScoutMissionInfo>(mission->missionIndex, mission->Form ? mission->Form->ID : "", talent);
    joined->assignedWrestler = superstar;
    onMissionProgressUpdate(talent);
    if (const Ptr<FBScoutMissionBadge_R55> badge = ScoutBadge()) badge->OnSetWrestler(*mission, talent);
    const MessageCallback askIfLost = Bind(this, [](ScoutMissionManager& self, bool isAnswered, const Value&) {
        if (!isAnswered) self.GetScoutMission(); // whether he goes, only the server knows now
    });
    Multiplayer::SetScoutMissionSS(std::string(superstar->Form->ID), askIfLost)->AlsoIfLost()->Execute();
}

void ScoutMissionManager::UpdateAssignedSS(const Ptr<WrestlerItem>& superstar)
{
    const Mission mission = GetTodayMission();
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    if (!mission || !mission->assignedWrestler || !events || events->GetCurrentEventPhase() != BossEventManager::Phase::ScoutMission)
        return;
    if (mission->assignedWrestler->Form->GroupID() == superstar->Form->GroupID()) mission->assignedWrestler = superstar;
}

void ScoutMissionManager::GetScoutMission() { BossEventManager::Instance()->GetScoutMissionData(); }

// Nothing changes any more about days that are over.
void ScoutMissionManager::GetParticipant()
{
    const Mission mission = GetCurrentOpenMission();
    if (!IsOpenToDayMission() && (!mission || mission->Members)) return ICMultiplayerEvent::OnGetParticipantData();
    Multiplayer::GetScoutMissionParticipant(currentOpenMissionIndex)
        ->IfLost([](bool) { ICMultiplayerEvent::OnGetParticipantData(); })
        ->Execute();
}

// ---- What the server sends

// The last two letters of a row's id are stars and tier: he may have risen since he was sent.
static Ptr<WrestlerItem> FindOwned(const std::string& rowId)
{
    constexpr size_t kStarsAndTier = 2;
    if (rowId.size() <= kStarsAndTier) return nullptr;
    const std::string_view wanted = std::string_view(rowId).substr(0, rowId.size() - kStarsAndTier);
    return PlayerInfoScript::Resources().Wrestlers.Find([&](const Ptr<WrestlerItem>& one) {
        const std::string_view id = one->Form->ID;
        return id.size() > kStarsAndTier && id.substr(0, id.size() - kStarsAndTier) == wanted;
    });
}

Ptr<ScoutMissionInfo> ScoutMissionManager::ReadMission(const Value& missions, const std::string& id, int day) const
{
    const Value entry = TFUtils::TryLoadDict(missions, id);
    const bool isKnown = entry.IsMap() && !entry.Map().empty();
    const auto mission = New<ScoutMissionInfo>(day, id, isKnown ? TFUtils::LoadInt(entry, "total_talent", 0) : 0);
    if (isKnown && mission->Form) mission->assignedWrestler = FindOwned(TFUtils::LoadString(entry, "ss_id", ""));
    mission->endTime = day < currentMissionIndex ? -1 : currentMissionEndTime;

    const bool isSent = bool(mission->assignedWrestler), isToday = day == currentMissionIndex;
    const bool isOver = currentMissionEndTime >= 0 && currentMissionEndTime < TFUtils::EpochTime(); // no other day follows
    if (day > currentMissionIndex) mission->state = UPCOMING;
    else if (isToday && !isOver) mission->state = isSent ? PARTICIPATED : NOT_PARTICIPATED;
    else mission->state = isSent ? EXPIRED_PARTICIPATED : EXPIRED_NOT_PARTICIPATED;
    if (day > currentMissionIndex || !isKnown || !entry.Contains("faction_name")) return mission;
    // The player scouts for a faction that he has left.
    if (isToday && !entry.Contains("ss_id")) mission->state = TEMPORARY_LOCKED;
    else if (isToday || isSent) {
        mission->state = TIED_PROGRESS;
        mission->tiedFactionName = TFUtils::LoadString(entry, "faction_name", "");
    }
    return mission;
}

void ScoutMissionManager::ParseAllMissionData(const Value& missions)
{
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    if (!events || !events->currentBossEvent) return;
    const List<std::string>& ids = events->currentBossEvent->ScoutMissionIDs;
    currentMissionIndex = std::max(std::min(TFUtils::LoadInt(missions, "current_day", 0), ids.Count()) - 1, 0);
    currentMissionEndTime = TFUtils::LoadLong(missions, "end_time", -1);
    List<Mission> fresh;
    for (int day = 0; day < ids.Count(); ++day) fresh.Add(ReadMission(missions, ids[size_t(day)], day));
    allMissions = std::move(fresh);

    m_endOfDay.Stop();
    const bool isAllOver = currentMissionIndex >= ids.Count() - 1 && currentMissionEndTime < TFUtils::EpochTime();
    if (!isAllOver) m_endOfDay = StartRoutine(AwaitEndOfDay());
    events->OnParseScoutMissionData();
}

// Looks at the clock seldom while the end of the day is far. The answer begins the next wait; a day that is over by this clock, but not
// by the server's, is asked for again in its own time.
Routine ScoutMissionManager::AwaitEndOfDay()
{
    constexpr int kSeldom = 10, kOften = 1;
    if (currentMissionEndTime < TFUtils::EpochTime()) co_await RealSeconds(kSeldom);
    while (const int64_t left = std::max<int64_t>(currentMissionEndTime - TFUtils::EpochTime() + 1, 0))
        co_await RealSeconds(left > kSeldom ? kSeldom : kOften);
    constexpr int kUntilAskedAgain = 60; // when no answer has come
    for (const Ref self = this; self && BossEventManager::Instance()->InScoutMissionPhase();) {
        GetScoutMission();
        co_await RealSeconds(kUntilAskedAgain);
    }
}

void ScoutMissionManager::ParseParticipantData(const Value& members)
{
    if (const Mission mission = GetCurrentOpenMission()) mission->UpdateParticipantData(members);
}

void ScoutMissionManager::UpdateMissionProgress(int newTalent)
{
    const Mission mission = GetTodayMission();
    if (!mission) return;
    mission->UpdateTalent(newTalent);
    if (const Ptr<FBScoutMissionBadge_R55> badge = ScoutBadge()) badge->UpdateTalent(*mission);
}

// ---- Messages

static void OnScoutMissions(MessageCursor data)
{
    if (!data.Current().IsMap()) return;
    if (const Ref<ScoutMissionManager>& scouts = ScoutMissionManager::Instance()) scouts->ParseAllMissionData(data.Current());
    ICMultiplayerEvent::OnGetScoutMissionData();
}
static void OnScoutParticipants(MessageCursor data)
{
    if (!data.Current().IsMap()) return;
    if (const Ref<ScoutMissionManager>& scouts = ScoutMissionManager::Instance()) scouts->ParseParticipantData(data.Current());
    ICMultiplayerEvent::OnGetParticipantData();
}
// The list that waits for them ends its wait.
static constexpr RefusalText kNoParticipants[] = {{0, nullptr, nullptr, nullptr, [] { ICMultiplayerEvent::OnGetParticipantData(); }}};

static void OnScoutProgress(MessageCursor data)
{
    if (!data.MoveNext()) return;
    if (const Ref<ScoutMissionManager>& scouts = ScoutMissionManager::Instance()) scouts->UpdateMissionProgress(data.Current().To<int>());
}
// The new talent comes by itself.
static void OnScoutSent(MessageCursor data)
{
    const Ref<ScoutMissionManager>& scouts = ScoutMissionManager::Instance();
    if (scouts && scouts->joined) LKAnalyticsManager::TrackFactionBossJoinScoutMission(*scouts->joined, data.Current().To<int>());
}

static constexpr RefusalText kScoutRefusals[] = {{0, "!!R53_FACTION_BOSS_TITLE", "!!BOSS_SCOUT_REFUSED", nullptr, [] {
                                                      if (const Ref<ScoutMissionManager>& scouts = ScoutMissionManager::Instance())
                                                          scouts->GetScoutMission(); // he does not go
                                                  }}};

static const bool s_addedScouts = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(ICMPMessageType::GET_SCOUT_MISSION_DATA, Granted(OnScoutMissions));
    hub.On(ICMPMessageType::GET_SCOUT_MISSION_PARTICIPANT, Granted(OnScoutParticipants, kNoParticipants));
    hub.On(ICMPMessageType::UPDATE_SCOUT_MISSION_PROGRESS, Granted(OnScoutProgress));
    hub.On(ICMPMessageType::SCOUT_MISSION_SET_WRESTLER, Granted(OnScoutSent, kScoutRefusals));
});
