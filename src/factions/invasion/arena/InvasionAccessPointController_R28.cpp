#include "factions/invasion/arena/InvasionAccessPointController_R28.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/FactionR23Util.h"
#include "core/Follow.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FeudPrizes.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionDetailData.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionR28Util.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "social/DeepLinkManager.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/Tell.h"
#include "ui/TemplateParts.h"

using AccessPoint = InvasionAccessPointController_R28;

DESCRIBE(InvasionAccessPointController_R28)
{
    TEMPLATE("Prefabs/Invasion/AccessPoint");
    FIELDS(invasionPanel, invasionGlowBlue, invasionGlowGreen, teamName, invasionState, invasionTime)
    FIELDS(factionPanel, factionGlowBlue, factionGlowGreen, factionState, factionTime)
    BUTTONS(OnTappedInvasionAccessPoint, OnTappedFactionFeudAccessPoint)
    OPERATIONS(OnClickInvasion)
}

static Ref<FactionInvasionManager_R28> Invasion() { return FactionInvasionManager_R28::Instance(); }
static bool KnowsFactions()
{
    return !TutorialController::Instance() || TutorialController::Instance()->IsBlockComplete("FactionR47_Home");
}
static bool HasRealFaction()
{
    return AllianceManager::IsInFaction() && AllianceManager::Instance()->PlayerAlliance->hasRealAllianceName();
}

void AccessPoint::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onGetInvasionDataSuccess, &AccessPoint::OnUpdateAccessPoint);
    Follow(this, ICMultiplayerEvent::onGetInvasionStateSuccess, &AccessPoint::onGetServerStateCallback);
    if (Invasion()) Follow(this, Invasion()->onUpdateInvasionState, &AccessPoint::PopulateInvasionAP);
    EverySecond(this, &AccessPoint::ShowTimes);
}
void AccessPoint::ShowTimes()
{
    // The player's faction comes some time after the home.
    if (!m_hasAsked && Invasion() && HasRealFaction()) {
        m_hasAsked = true;
        Invasion()->StartCalculateInvasion();
        Invasion()->curUpdateFlag = InvasionUpdateFlag::MainMenu;
        Invasion()->GetInvasionDataWithoutBlock();
    }
    PopulateInvasionAP();
    PopulateFFAP();
}

// ---- The invasion

// Members see it, and who has left his faction but still fights for its team.
static bool IsPartOfInvasion()
{
    if (!Invasion() || !Invasion()->curFactionInvasion || !KnowsFactions()) return false;
    const InvasionPhase phase = FactionInvasionManager_R28::CurrentPhase();
    const bool isFighting = (phase == InvasionPhase::MatchMaking || phase == InvasionPhase::Battling) &&
                            FactionInvasionManager_R28::IsInTeam() && Invasion()->userInvasion->userTeam->isValidTeam;
    return HasRealFaction() || isFighting;
}

static std::string TeamLine()
{
    if (!FactionInvasionManager_R28::IsInTeam()) return ZQXLocalization::Get("!!INVASION_NO_TEAM_NAME");
    const UserInvasionInfo_R28& player = *Invasion()->userInvasion;
    return InvasionR28Util::NameOfTeam(player.userTeam->teamIndex, !player.isOtherTeams());
}

void AccessPoint::PopulateInvasionAP()
{
    const InvasionPhase phase = FactionInvasionManager_R28::CurrentPhase();
    const bool isPreparing = phase == InvasionPhase::Preparation, isOver = phase == InvasionPhase::End;
    Switch(invasionPanel, IsPartOfInvasion());
    if (!IsPartOfInvasion()) return;
    Switch(invasionGlowBlue, isPreparing);
    Switch(invasionGlowGreen, !isPreparing && !isOver);
    Switch(teamName, isPreparing);
    Write(teamName, isPreparing ? TeamLine() : "");

    const InvasionDetailData& invasion = *Invasion()->curFactionInvasion;
    const DateTime& end = isPreparing ? invasion.timePreparationEnd : isOver ? invasion.timeToNext : invasion.timeBattleEnd;
    const bool isNextNear = isOver && end > TFUtils::ServerTimeUtc() && end.AddDays(-1) <= TFUtils::ServerTimeUtc();
    const char* state = isPreparing ? "!!INVASION_PREPARATION_SHORT" : "!!INVASION_BATTLE_SHORT";
    std::string time = InvasionR28Util::TimeLeft(end);
    if (isOver && Invasion()->isWaitServerState) {
        state = "";
        time = ZQXLocalization::Get("!!INVASION_WAITING_SHORT");
    } else if (isOver && Invasion()->rewardNotReceive()) {
        state = "!!INVASION_SHARE_WAITS";
        time = "";
    } else if (isNextNear) {
        state = "!!INVASION_NEXT";
    } else if (isOver) {
        state = "!!INVASION_END";
        time = "";
        if (InvasionR28Util::isDisplayEnded.IsSet()) Switch(invasionPanel, false); // the player knows
    }
    Write(invasionState, ZQXLocalization::Get(state));
    Switch(invasionTime, !time.empty());
    Write(invasionTime, time);
}

void AccessPoint::OnClickInvasion()
{
    if (CalcCurDisplayMode() == DisplayMode::OVER) OnTappedInvasionAccessPoint();
    else OnTappedFactionFeudAccessPoint();
}

void AccessPoint::OnTappedInvasionAccessPoint()
{
    const InvasionPhase phase = FactionInvasionManager_R28::CurrentPhase();
    if (phase == InvasionPhase::End) InvasionR28Util::isDisplayEnded.Set(true);
    if (phase == InvasionPhase::MatchMaking && !HasRealFaction()) return Toast("!!INVASION_TOAST_MATCH_MAKING");
    if (!Invasion()->MissingBattleId()) return GoToInvasion();
    Invasion()->serverStateFlag = ServerStateFlag::QuickAccess;
    Invasion()->GetInvasionStateData();
}

// The player's team has no battle yet. The server may have found one meanwhile.
void AccessPoint::onGetServerStateCallback()
{
    if (Invasion()->serverStateFlag != ServerStateFlag::QuickAccess) return;
    const InvasionState state = Invasion()->currentServerState;
    if (state == InvasionState::MatchMaking) Toast("!!INVASION_TOAST_MATCH_MAKING");
    if (state != InvasionState::Battle) return;
    Invasion()->curUpdateFlag = InvasionUpdateFlag::GetBattleID;
    Invasion()->GetInvasionData();
}
void AccessPoint::OnUpdateAccessPoint()
{
    PopulateInvasionAP();
    if (Invasion()->curUpdateFlag != InvasionUpdateFlag::GetBattleID) return;
    if (HasRealFaction() || !Invasion()->MissingBattleId()) GoToInvasion();
    else Toast("!!INVASION_QA_NOT_IN_FACTION_TOAST");
}

void AccessPoint::GoToInvasion()
{
    PlayerInfoScript::Instance()->isInInvasionArena = true;
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.invasion");
}

// ---- The feud

AccessPoint::DisplayMode AccessPoint::CalcCurDisplayMode()
{
    using enum DisplayMode;
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    switch (feuds ? feuds->curState() : FactionFeudManager::Inactive) {
    case FactionFeudManager::Upcoming: return TFUtils::EpochTime() < feuds->curFactionFeud->priorTime ? COMING_SOON : STARTING_SOON;
    case FactionFeudManager::Searching: return SEARCHING;
    case FactionFeudManager::Active:
    case FactionFeudManager::Brawling: return feuds->curOpponentMatchup ? IN_PROGRESS : LIVE;
    default: return OVER;
    }
}

void AccessPoint::PopulateFFAP()
{
    constexpr int kSoon = 7200; // s
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    const DisplayMode mode = CalcCurDisplayMode();
    const bool isPreparing = mode == DisplayMode::STARTING_SOON, isOver = mode == DisplayMode::OVER || mode == DisplayMode::COMING_SOON;
    if (!isOver) InvasionR28Util::isShowFFeudOver.Set(false);
    const bool isKnown = feuds && (feuds->curFactionFeud || feuds->prevFactionFeud) && KnowsFactions() && HasRealFaction();
    const bool isNews = !isOver || (!InvasionR28Util::isShowFFeudOver.IsSet() && FeudPrizes::OwnRank() > 0); // his faction was in it
    Switch(factionPanel, isKnown && isNews);
    if (!isKnown) return;
    Switch(factionGlowBlue, isPreparing);
    Switch(factionGlowGreen, !isOver && !isPreparing);

    const Ptr<FactionFeudData>& feud = feuds->curFactionFeud;
    const int64_t now = TFUtils::EpochTime();
    int64_t next = 0;
    for (const int64_t time : feud ? List<int64_t>{feud->priorTime, feud->startTime, feud->endTime} : List<int64_t>())
        if (next == 0 && time > now) next = time;
    const char* state = isOver                        ? "!!INVASION_QUICK_ACCESS_FEUD_END"
                        : isPreparing                 ? "!!FACTION_ARENA_STARTINGSOON"
                        : feud->endTime - now > kSoon ? "!!FACTION_ARENA_LIVE"
                                                      : "!!FACTION_ARENA_ENDSOON";
    Write(factionState, ZQXLocalization::Get(state));
    Switch(factionTime, next > 0);
    if (next > 0) Write(factionTime, FactionR23Util::BuildSeasonDaysString(uint32_t(next - now)));
}

void AccessPoint::OnTappedFactionFeudAccessPoint()
{
    InvasionR28Util::isShowFFeudOver.Set(true);
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.factionwar");
}
