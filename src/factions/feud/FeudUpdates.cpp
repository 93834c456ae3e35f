// How the feud's data is asked for, and read.
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "events/contests/RBEManager.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "events/contests/superstars/CSSTourData_R48.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudRequests.h"
#include "factions/feud/FactionFeudUIController_r47.h"
#include "factions/feud/FeudWays.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "ui/stack/UIManager.h"

using Flag = UnifiedUpdateCallbackFlag;

// ---- What each flag asks for

namespace {
// Records that an answer clears by leaving them out.
enum ExpectedOfFeud { Nothing = 0, OwnLineUp = 1, PendingTeam = 2, OwnTeam = 4, OtherTeam = 8, LastTeam = 16, Everything = 31 };

struct FeudUpdate {
    Flag flag;
    UnsentRequest (*make)(MessageCallback);
    int expects;
    bool isWaitedFor; // by the player, behind the ring; what mates and rivals do must not hold him up
};
constexpr FeudUpdate kFeudUpdates[] = {
    {Flag::None, Multiplayer::GetFeudStateR56, Nothing, false},
    {Flag::All, Multiplayer::GetFeudStateR56, Everything, false},
    {Flag::AllAndRefreshUI, Multiplayer::GetFeudStateR56, Everything, false},
    {Flag::RefreshUI, Multiplayer::GetFeudStateR56, Nothing, false},
    {Flag::Routing_FeudHub, Multiplayer::GetRoutingFeudHubR56, PendingTeam | OwnTeam | OtherTeam, true},
    {Flag::Routing_Brawl, Multiplayer::GetFeudStateR56, Nothing, true},
    {Flag::Routing_Leaderboard, Multiplayer::GetFeudStateR56, Nothing, true},
    {Flag::Routing_TeamSetup, Multiplayer::GetFeudStateR56, Nothing, true},
    {Flag::Notify_Matchmade, Multiplayer::GetFeudStateR56, Nothing, false},
    {Flag::GetCommonData, Multiplayer::GetFeudStateR56, OwnLineUp, false},
    {Flag::GetTeamData, Multiplayer::GetFeudTeamDataR56, PendingTeam | OwnTeam | OtherTeam, false},
    {Flag::Update_Leaderboard, Multiplayer::GetUpdateLeaderboardR56, Nothing, false},
    {Flag::GetClaimedOpponent, Multiplayer::FeudGetCurrentOpponentR56, OwnTeam | OtherTeam, false},
    {Flag::GetReleasedOpponent, Multiplayer::FeudGetCurrentOpponentR56, OwnTeam | OtherTeam, false},
    {Flag::End_Brawl, [](MessageCallback done) { return Multiplayer::FeudGetEndBrawlR56({}, std::move(done)); },
        OwnTeam | OtherTeam | LastTeam, true},
    {Flag::Match_Result_Broadcast, Multiplayer::GetFeudStateR56, Everything, false},
};
const FeudUpdate& UpdateOf(Flag flag) { return *std::ranges::find(kFeudUpdates, flag, &FeudUpdate::flag); }
}

UnifiedUpdateCallbackFlag FactionFeudManager::ConvertRoutingStringToFlag(std::string_view route)
{
    if (route == "leaderboard") return Flag::Routing_Leaderboard;
    if (route == "teamsetup") return Flag::Routing_TeamSetup;
    if (route == "selectopponent") return Flag::Routing_Brawl;
    return route.empty() ? Flag::Routing_FeudHub : Flag::None;
}

void FactionFeudManager::UnifiedUpdate(Flag flag, bool isAfterBattle)
{
    if ((flag == Flag::GetTeamData || flag == Flag::Routing_FeudHub) && std::exchange(NeedUpdateRosterFF, false))
        SetFlagUpdateData(flag, true);
    if (CheckFlagUpdateData(flag)) {
        if (!SceneFlowManager::InBattleScene() || isAfterBattle) Send(flag);
        return;
    }
    if (m_waiting.Any([&](const Waiting& sent) { return sent.flag == flag; })) return; // a second press; its answer is on the way
    if (flag == Flag::Routing_FeudHub) RefreshPlayerRoster();
    if (UIManager::enableFF) GetFeudDataCallback(flag);
}

void FactionFeudManager::Refresh(Flag flag, bool isAfterBattle)
{
    SetFlagUpdateData(flag, true);
    UnifiedUpdate(flag, isAfterBattle);
}

// What becomes stale from here on is asked for again later, also when that happens before the answer has come.
void FactionFeudManager::Send(Flag flag)
{
    const int number = ++m_sent;
    SetFlagUpdateData(flag, false);
    const UnsentRequest request =
        UpdateOf(flag).make(Bind(this, [number](FactionFeudManager& self, bool, const Value&) { self.Forget(number); }));
    request->IfLost(Bind(this, [number](FactionFeudManager& self, bool) { self.Forget(number); }));
    m_waiting.Add({flag, request->answer, number});
    const bool isBlocking = UpdateOf(flag).isWaitedFor && SpindleStartUpScene::Instance()->ShouldBlockGetFeudState;
    if (isBlocking && !SceneFlowManager::InBattleScene()) Multiplayer::ExecuteWithBlocking(request);
    else request->Execute();
}

bool FactionFeudManager::Forget(int number)
{
    const int place = m_waiting.FindIndex([&](const Waiting& sent) { return sent.number == number; });
    if (place < 0) return false;
    SetFlagUpdateData(m_waiting[size_t(place)].flag, true);
    m_waiting.erase(m_waiting.begin() + place);
    return true;
}

UnifiedUpdateCallbackFlag FactionFeudManager::TakeFlag(ICMPMessageType reply)
{
    const int place = m_waiting.FindIndex([&](const Waiting& sent) { return sent.reply == reply; });
    if (place < 0) return Flag::None;
    const Flag flag = m_waiting[size_t(place)].flag;
    m_waiting.erase(m_waiting.begin() + place);
    return flag;
}

// ---- What follows the answer

void FactionFeudManager::GetFeudDataCallback(Flag flag)
{
    getFeudDataCallback(flag);
    const auto open = [&](const char* routing) {
        shouldDisplayScreen = true;
        DisplayFactionFeudScreen(routing);
    };
    switch (flag) {
    case Flag::AllAndRefreshUI:
    case Flag::RefreshUI:
    case Flag::GetTeamData:
    case Flag::GetClaimedOpponent:
    case Flag::GetReleasedOpponent:
    case Flag::End_Brawl:
    case Flag::Match_Result_Broadcast: return RedrawFactionFeudData();
    case Flag::Routing_FeudHub: return open("");
    case Flag::Routing_Brawl: return open("selectopponent");
    case Flag::Routing_Leaderboard: return open("leaderboard");
    case Flag::Routing_TeamSetup: return open("teamsetup");
    case Flag::Notify_Matchmade:
        if (GetSelf()) FeudWays::TellElsewhere("!!FF_MSG_MATCH_FOUND");
        return;
    case Flag::Update_Leaderboard: return UpdateLeaderboardUI();
    case Flag::None:
    case Flag::All:
    case Flag::GetCommonData: return;
    }
}

// ---- Updates that wait for their moment

static Routine OnceUnblocked(Callback<> then)
{
    co_await Until([] { return !ICMultiplayer::IsBlocked(); });
    then();
}

bool FactionFeudManager::IsShown() { return FindOnStack<FactionHomeController_r47>() || FindOnStack<FactionFeudController>(); }

void FactionFeudManager::QueueUnifiedUpdate(Flag flag)
{
    if (IsShown())
        ICMultiplayer::Instance()->StartRoutine(OnceUnblocked(Bind(this, [flag](FactionFeudManager& self) { self.UnifiedUpdate(flag); })));
}

void FactionFeudManager::QueueFeudUpdateTeam()
{
    if (!IsShown()) return SetFlagUpdateData(Flag::Routing_FeudHub, true);
    ICMultiplayer::Instance()->StartRoutine(OnceUnblocked(Bind(this, &FactionFeudManager::UpdateTeam)));
}

static bool IsBrawlOf(const Ptr<FactionFeudMatchup>& team, const std::string& brawlId)
{
    return team && !brawlId.empty() && team->brawlID == brawlId;
}

void FactionFeudManager::QueueClaimedOpponent(const std::string& brawlId)
{
    if (!IsBrawlOf(curAllianceMatchup, brawlId)) return;
    if (!IsShown()) return SetFlagUpdateData(Flag::Routing_FeudHub, true);
    ICMultiplayer::Instance()->StartRoutine(OnceUnblocked(Bind(this, [brawlId](FactionFeudManager& self) {
        if (IsBrawlOf(self.curAllianceMatchup, brawlId)) self.Refresh(Flag::GetClaimedOpponent);
    })));
}

// Also during a battle: nobody else may fight on against whom the player has let go.
void FactionFeudManager::QueueReleaseOpponent(const std::string& brawlId)
{
    if (!IsBrawlOf(curAllianceMatchup, brawlId)) return;
    if (!IsShown()) return Refresh(Flag::All, /*isAfterBattle=*/true);
    ICMultiplayer::Instance()->StartRoutine(OnceUnblocked(Bind(this, [brawlId](FactionFeudManager& self) {
        if (IsBrawlOf(self.curAllianceMatchup, brawlId)) self.Refresh(Flag::GetReleasedOpponent);
    })));
}

// ---- Reading an answer. It brings only some of the keys; what the flag expects and the answer lacks is gone.

static bool IsFilled(const Value* record) { return record && record->IsMap() && record->size() > 0; }

void FactionFeudManager::ParseUnifiedUpdate(const Value& reply, Flag flag)
{
    if (!reply.IsMap()) return;
    const int expected = UpdateOf(flag).expects;
    if (const Value* address = reply.Find("private_ip")) SetPrivateIp(address->To<std::string>());
    if (const Value* feud = reply.Find("previous_feud_data"); IsFilled(feud)) UpdatePreviousFeud(*feud);
    if (const Value* feud = reply.Find("feud_data"); IsFilled(feud)) UpdateCurrentFeud(*feud);
    if (const Value* attempts = reply.Find("css_attempt"); attempts && attempts->IsMap()) UpdateAttempts(*attempts);
    if (const Value* lineUp = reply.Find("roster"); IsFilled(lineUp)) UpdatePlayerRoster(*lineUp);
    else if (lineUp || expected & OwnLineUp) CreateEmptyRoster();

    ReadTeams(reply, flag);
    if (const Value* progress = reply.Find("brawl_progress"); IsFilled(progress)) UpdateBrawlProgress(*progress);
    ReadRankings(reply);

    constexpr int kUnknown = -1;
    if (const int64_t score = TFUtils::LoadLong(reply, "war_score", kUnknown); score != kUnknown) warScoreFaction = score;
    if (const int score = int(TFUtils::LoadLong(reply, "personal_war_score", kUnknown)); score != kUnknown) warScorePersonal = score;
    UIManager::enableFF = !TFUtils::LoadBool(reply, "isUnderMaintenance", false);
    if (flag == Flag::Routing_FeudHub) RefreshPlayerRoster();
    HandlePlayerWrestlerFactionFeudStatus();
    CheckAndDisplayFactionFeudStartNotification();
}

void FactionFeudManager::SetPrivateIp(const std::string& address)
{
    privateIP = address;
    privateIpWithoutPort = address.substr(0, address.find(':'));
}

static Ptr<FactionFeudData> ReadFeud(const Value& record)
{
    Ptr<FactionFeudData> feud;
    Guarded("a feud", [&] {
        const auto read = New<FactionFeudData>();
        read->Populate(Record(record));
        feud = read;
    });
    return feud;
}

static void LeaveContest(const Ptr<FactionFeudData>& feud)
{
    if (const Ptr<CSSManager_R44> contests = RBEManager::HasInstance() ? RBEManager::Instance()->cssManager : nullptr)
        contests->RemovePrevFFTour(feud);
}

// Most answers describe the same feud again. A record that can't be read leaves the one before.
void FactionFeudManager::UpdateCurrentFeud(const Value& record)
{
    if (curFactionFeud && m_feudRecord == record) return;
    const Ptr<FactionFeudData> feud = ReadFeud(record);
    if (!feud) return;
    LeaveContest(curFactionFeud);
    LeaveContest(feud); // the row of the schedule stands for it until now
    curFactionFeud = feud;
    m_feudRecord = record;
    if (!IsSettled(*feud)) feud->JoinContest(feud);
}

void FactionFeudManager::UpdatePreviousFeud(const Value& record)
{
    const Ptr<FactionFeudData> feud = ReadFeud(record);
    if (!feud) return;
    prevFactionFeud = feud;
    FactionFeudUIController_r47::TellOfResults();
    LeaveContest(feud);
    if (!curFactionFeud || curFactionFeud->ID == feud->ID || curFactionFeud->endTime >= feud->endTime) return;
    LeaveContest(curFactionFeud);
    curFactionFeud = feud; // the device has slept through a whole one
}

// How often contest superstars have earned their bonus: {schedule: times}, or {"attempt": times} in older contests.
void FactionFeudManager::UpdateAttempts(const Value& attempts)
{
    const Ptr<CSSTourDataBase_R48> tour = curFactionFeud ? curFactionFeud->GetCSSTourData() : nullptr;
    if (!tour) return;
    Guarded("the attempts of a feud", [&] {
        if (!dynamic_cast<CSSTourData_R48*>(tour.get())) {
            if (attempts.Contains("attempt")) tour->SetAttemptedNumber({}, TFUtils::LoadInt(attempts, "attempt"));
            return;
        }
        for (const auto& [schedule, times] : attempts.Map()) tour->SetAttemptedNumber(schedule, times.To<int>());
    });
}

// ---- Teams

void FactionFeudManager::ReadTeams(const Value& reply, Flag flag)
{
    const int expected = UpdateOf(flag).expects;
    const std::string faction = AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance->ID : "";
    const auto read = [&](const char* key, Ptr<FactionFeudMatchup>& team, bool isCleared, auto isMeant) {
        const Value* record = reply.Find(key);
        if (!IsFilled(record)) {
            if (record || isCleared) team = nullptr;
            return;
        }
        if (isMeant(TFUtils::LoadString(*record, "syndicate_id", "")))
            Guarded("a team of a feud", [&] { team = FactionFeudMatchup::Read(curFactionFeud, *record); });
    };
    const auto isOwn = [&](const std::string& id) { return !faction.empty() && id == faction; };

    if (flag == Flag::End_Brawl) curAllianceMatchup = curOpponentMatchup = nullptr;
    if (const Value* pending = reply.Find("pending_team"); pending && pending->IsMap()) {
        if (curFactionFeud) {
            userIDsInPendingTeam.clear();
            for (const auto& [id, lineUp] : pending->Map()) userIDsInPendingTeam.Add(id);
            curPendingMatchup = FactionFeudMatchup::ReadPending(*curFactionFeud, *pending);
        }
    } else if (pending || expected & PendingTeam) {
        curPendingMatchup = nullptr;
        userIDsInPendingTeam.clear();
    }
    if (curFactionFeud || !IsFilled(reply.Find("previous_team"))) read("previous_team", prevAllianceMatchup, expected & LastTeam, isOwn);
    read("current_team", curAllianceMatchup, expected & OwnTeam, isOwn);
    if (IsFilled(reply.Find("current_team")) && curAllianceMatchup) isPlayerTeamSet = true;
    read("opponent_team", curOpponentMatchup, expected & OtherTeam, [](const std::string&) { return true; });
    read("previous_op_team", prevOpponentMatchup, false, [&](const std::string& id) { return !id.empty() && id != faction; });
}

// {"start_ts": when the brawl began, player's id: how it goes for him}. A negative time: there is none.
void FactionFeudManager::UpdateBrawlProgress(const Value& progress)
{
    const int64_t start = progress.Contains("start_ts") ? TFUtils::LoadLong(progress, "start_ts", -1) : -1;
    if (start < 0) return;
    const Ptr<FactionFeudMatchup> own = curAllianceMatchup, other = curOpponentMatchup;
    if (own) own->startTime = start;
    if (other) other->startTime = start;
    if (own) own->UpdateMatchupProgress(progress, /*isOpponent=*/false);
    if (other) other->UpdateMatchupProgress(progress, /*isOpponent=*/true);
    if (!GetClaimedOpponent()) m_released.clear(); // he may claim the same one again
}
