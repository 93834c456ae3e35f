#include "factions/feud/FactionFeudManager.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Clock.h"
#include "factions/FactionReports.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudLeaderboardEntryData.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudRequests.h"
#include "factions/feud/FeudSocketManager.h"
#include "factions/feud/FeudWays.h"
#include "factions/members/AllianceManager.h"
#include "net/ICMultiplayer.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/stack/UIManager.h"

DESCRIBE(FactionFeudManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

static int64_t SecondsSince(int64_t moment) { return TFUtils::ServerTimeUtc().ToUnix() - moment; }

bool FactionFeudManager::IsReadyToCallGetFeudState()
{
    return SpindleStartUpScene::IsBlueprintsLoaded() && PlayerInfoScript::HasInstance() && PlayerInfoScript::Instance()->IsInitialized &&
           AllianceManager::IsInFaction();
}

// ---- How it stands

FactionFeudManager::State FactionFeudManager::curState() const
{
    if (!curFactionFeud) return Inactive;
    if (curFactionFeud->priorTimeLeft() > 0) return Upcoming;
    if (curFactionFeud->activeTimeLeft() < 1) return Inactive;
    if (!curAllianceMatchup) return Active;
    if (!curOpponentMatchup) return Searching;
    return curAllianceMatchup->isActive ? Brawling : Active;
}

int64_t FactionFeudManager::searchElapsedTime() const
{
    return curAllianceMatchup ? std::max<int64_t>(SecondsSince(curAllianceMatchup->searchStartTime), 0) : 0;
}

static int64_t LengthOfBrawl(const Ptr<FactionFeudData>& feud) { return feud ? int64_t(feud->warTimer) * 60 : 0; }

int64_t FactionFeudManager::warElapsedTime() const
{
    return curOpponentMatchup ? SecondsSince(curOpponentMatchup->startTime) : LengthOfBrawl(curFactionFeud);
}

int64_t FactionFeudManager::warTimeLeft() const { return LengthOfBrawl(curFactionFeud) - warElapsedTime(); }

int64_t FactionFeudManager::warTimeLeftInFeud() const
{
    if (!curFactionFeud || curFactionFeud->warTimer < 0) return -1;
    return std::min(warTimeLeft(), -SecondsSince(curFactionFeud->endTime));
}

std::string FactionFeudManager::warTimeLeftInFeudInString() const
{
    if (!curFactionFeud) return "???";
    return PlayerInfoScript::BuildTimerString2(std::max<int64_t>(warTimeLeftInFeud(), 0));
}

int FactionFeudManager::GetMyFactionRank() const
{
    return curFactionFeudLeaderboardUserEntry ? curFactionFeudLeaderboardUserEntry->rank : -1;
}

// ---- The player and his line-up

Ptr<FactionFeudMember> FactionFeudManager::GetSelf() const
{
    return curAllianceMatchup ? curAllianceMatchup->GetMemberByID(PlayerInfoScript::Player().ID) : nullptr;
}

Ptr<FactionFeudMember> FactionFeudManager::GetClaimedOpponent() const
{
    return curOpponentMatchup ? curOpponentMatchup->GetClaimingMember(PlayerInfoScript::Player().ID) : nullptr;
}

bool FactionFeudManager::ShouldLockWrestlers() const
{
    const State state = curState();
    return state == Brawling || (state == Active && curOpponentMatchup);
}

bool FactionFeudManager::CheckLineupHealth() const
{
    const auto isHurt = [](const Ptr<WrestlerItem>& superstar) {
        return superstar && (superstar->IsInjured() || superstar->GetCurrentHP() < superstar->HP());
    };
    return curPlayerRoster && curPlayerRoster->wrestlers.Any(isHurt);
}

bool FactionFeudManager::ShouldShowHealthPopup() const
{
    const Ptr<FactionFeudMember> self = curOpponentMatchup ? GetSelf() : nullptr;
    return self && self->warScore == 0 && !GetClaimedOpponent() && CheckLineupHealth();
}

bool FactionFeudManager::CheckIfOppsToClaim() const
{
    const auto isFree = [](const Ptr<FactionFeudMember>& member) {
        return member && !member->isClaimed() && member->GetUninjuredWrestlerCount() > 0;
    };
    return curOpponentMatchup && curOpponentMatchup->members.Any(isFree);
}

bool FactionFeudManager::CheckIfDefeated(const Ptr<const FactionFeudMember>& member)
{
    return !member || member->GetUninjuredWrestlerCount() == 0;
}

// ---- What the player has seen

void FactionFeudManager::ClearBrawlEndAnims()
{
    shownAnimForBrawlEnd.clear();
    shownAnimForFeudEnd.clear();
}

void FactionFeudManager::CheckAndDisplayFactionFeudStartNotification()
{
    if (curFactionFeud && !HasSeenStartNotification(curFactionFeud->ID)) ShowFeudStartNotification(curFactionFeud->ID);
}

// ---- The course of things

void FactionFeudManager::OnFrame()
{
    constexpr double kInterval = 1; // s
    if (Clock::Game() < m_nextLook) return;
    m_nextLook = Clock::Game() + kInterval;
    if (!isInitialized) return CheckInit();
    const State before = prevState;
    prevState = curState();
    if (prevState != before) OnStateChanged(before, prevState);
    if (prevState == Inactive) LookForNextFeud();
}

// Nobody announces a feud: by the schedule the game knows when the server has the next one, and when the last one is settled.
void FactionFeudManager::LookForNextFeud()
{
    constexpr double kPatience = 30; // s, for an answer
    constexpr int64_t kForTheServer = 3;
    if (Clock::Game() < m_nextQuestion || SceneFlowManager::InBattleScene()) return; // in a match nothing is asked for
    const int64_t now = TFUtils::EpochTime() - kForTheServer;
    const Ptr<FactionFeudData> next =
        FactionFeudDataManager::Instance().Find([now](const FactionFeudData& feud) { return feud.priorTime <= now && now < feud.endTime; });
    const bool isNew = next && (!curFactionFeud || curFactionFeud->ID != next->ID);
    const bool isUnsettled = curFactionFeud && curFactionFeud->endTime <= now && !IsSettled(*curFactionFeud);
    if (!isNew && !isUnsettled) return;
    m_nextQuestion = Clock::Game() + kPatience;
    ForceRefreshFeudData();
}

bool FactionFeudManager::IsSettled(const FactionFeudData& feud) const { return prevFactionFeud && prevFactionFeud->ID == feud.ID; }

void FactionFeudManager::CheckInit()
{
    if (curFactionFeud || !IsReadyToCallGetFeudState() || !UIManager::Instance()) return;
    isInitialized = true;
    m_nextQuestion = Clock::Game() + 10;
    if (FeudSocketManager::HasInstance()) FeudSocketManager::Instance()->Init();
    UnifiedUpdate(UnifiedUpdateCallbackFlag::All);
}

void FactionFeudManager::OnStateChanged(State before, State now)
{
    const bool hasEnded = now == Inactive && before != Upcoming;
    if (!hasEnded && before != Upcoming) return;
    if (hasEnded) FeudWays::TellElsewhere("!!FF_MSG_FEUD_ENDED");
    else ForceRefreshFeudData(); // who has joined before the start sets out now, and the ranks begin anew
    if (BadgingSystemManager_R48::HasInstance()) BadgingSystemManager_R48::Instance()->DispatchFactionFeudComingBadgeEvent();
    if (!FeudSocketManager::HasInstance()) return;
    if (hasEnded) FeudSocketManager::Instance()->OnFeudOver();
    else FeudSocketManager::Instance()->OnFeudStart();
}

void FactionFeudManager::ClearMatchups()
{
    prevAllianceMatchup = std::exchange(curAllianceMatchup, nullptr);
    prevOpponentMatchup = std::exchange(curOpponentMatchup, nullptr);
}

void FactionFeudManager::OnLeaveFaction()
{
    ClearMatchups();
    isInitialized = isPlayerTeamSet = isSendingJoinTeamRequest = isLeavingSearching = false;
    force_join = 0;
    prevState = Inactive;
    curFactionFeud = prevFactionFeud = nullptr;
    curPendingMatchup = nullptr;
    curPlayerRoster = nullptr;
    userIDsInPendingTeam.clear();
    curFactionFeudLeaderBoard.clear();
    curFactionFeudMemberLeaderBoard.clear();
    curFactionFeudLeaderboardUserEntry = nullptr;
    prevFeudRewards.reset();
    warScoreFaction = warScorePersonal = 0;
    m_waiting.clear(); // what is still to come was asked for the old faction
    m_feudRecord = {};
    SetFlagUpdateData(UnifiedUpdateCallbackFlag::All, true);
    HandlePlayerWrestlerFactionFeudStatus();
    if (FeudSocketManager::HasInstance()) FeudSocketManager::Instance()->OnLeaveFaction();
}

// ---- What the game may see before the server does

// Each is told once: the same progress comes again and again.
void FactionFeudManager::ReleaseOpponent(const std::string& memberId)
{
    if (!curFactionFeud || !curAllianceMatchup) return;
    const std::string& brawl = curAllianceMatchup->brawlID;
    const std::string release = brawl + "/" + memberId;
    if (std::exchange(m_released, release) == release) return;
    const UnsentRequest request = Multiplayer::FeudReleaseOpponentR56(curFactionFeud->ID, brawl, memberId);
    request->IfLost(Bind(this, [](FactionFeudManager& self, bool) { self.m_released.clear(); }));
    request->Execute();
}

static Routine TellEndOfBrawl(bool win)
{
    co_await Until([] { return !ICMultiplayer::IsBlocked(); });
    Multiplayer::FeudEndBrawlR56(win)->Execute();
}

void FactionFeudManager::TriggerEndBrawl(bool win)
{
    constexpr double kPatience = 30; // s; who was healed meanwhile may be beaten again
    const std::string brawl = curAllianceMatchup ? curAllianceMatchup->brawlID : "";
    const bool isToldAgain = std::exchange(m_endedBrawl, brawl) == brawl;
    if (isToldAgain && Clock::Game() < m_toldEnd + kPatience) return;
    if (isToldAgain && curAllianceMatchup)
        LKAnalyticsManager::TrackFactionFeudEndBrawlRetry(PlayerInfoScript::Player().ID, curAllianceMatchup->teamID, brawl);
    m_toldEnd = Clock::Game();
    ICMultiplayer::Instance()->StartRoutine(TellEndOfBrawl(win));
}
