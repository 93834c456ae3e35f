#include "pvp/VersusStart.h"

#include "app/home/BottomMenuController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/UserSuspensionManager.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/BattleReports.h"
#include "battle/preparation/BattleEntry.h"
#include "battle/preparation/CaptchaPopupController.h"
#include "battle/preparation/LineUp.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/rules/SpecialMatchTypeMethods.h"
#include "campaign/QuestData.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKBattleLog.h"
#include "pvp/LKOpponentData.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/PVPHubController.h"
#include "pvp/PVPOffensiveSSController.h"
#include "pvp/VersusTourneyItemData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

using Team = List<Ptr<WrestlerItem>>;

static GameStateData& State() { return PlayerInfoScript::State(); }

static void Tell(const char* title, const char* body, Callback<> done = nullptr)
{
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get(title), ZQXLocalization::Get(body), std::move(done));
}

static void GoHome()
{
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->BackToHomeMenu();
}

// Says what speaks against a battle, if something does.
static bool MayFight(PVPOffensiveSSController& screen, VersusTourneyItemData& tourney, LKTournamentPlayerData& standing)
{
    const Team& team = standing.offensiveSS;
    const Ptr<QuestData> quest = tourney.Quest();
    const auto isHurt = [](const Ptr<WrestlerItem>& superstar) { return superstar->IsInjured() || superstar->GetCurrentHP() <= 0; };
    if (const Ref<UserSuspensionManager> bans = UserSuspensionManager::Instance(); bans && !bans->BlockTournamentAccessIfRequested())
        return false;
    if (!UIManager::enablePVP) Tell("!!PVP_MAINTENANCE", "!!THIS_FUTURE_IS_UNDER_MAINTENANCE", &GoHome);
    else if (!tourney.IsActive()) Tell("!!TOURNAMENT_END", "!!TOURNAMENT_END_BODY", &GoHome);
    else if (!quest || team.Count() < SpecialMatchTypeMethods::GetOpponentCount(quest->MatchType()) || team.Contains(Ptr<WrestlerItem>())) {
    } else if (team.Any(isHurt)) Tell("!!PVP_INJURED_WRESTLER", "!!PVP_INJURED_WRESTLER_DESC");
    else if (screen.GetPVPOpponentWrestlers().empty()) Tell("!!R36_OPP_NOT_FOUND_POPUP_TITLE", "!!R36_OPP_NOT_FOUND_POPUP_BODY");
    else if (standing.HasInvalidWrestlerInOffensive()) {
        standing.ReplaceInvalidWrestlerInOffensive();
        Tell("!!ERROR", "!!SUBSCRIPTION_JQVS_CANNOTUSE",
            Bind(&screen, [](PVPOffensiveSSController& self) { self.Populate(WrestlerSlotMode::OffensiveSS, false); }));
    } else return true;
    return false;
}

void VersusStart::Describe(
    const Ptr<LKOpponentData>& opponent, VersusTourneyItemData& tourney, const Team& team, const Ptr<LKBattleLogEntry>& revenged)
{
    GameStateData& state = State();
    state.SetPvpBattleMode(true);
    state.RevengeEntry = revenged;
    state.SetActiveQuest(tourney.Quest(), tourney.Quest()->Chapter());
    state.PVPOpponent = PVPHubController::Instance()->SelectedOpponent = opponent;
    LineUp::Lend(team, opponent->MakeWrestlers(MiscParams::Instance().PVPAILevel));
}

static void HandOver(PVPOffensiveSSController& screen)
{
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    if (!screen.GetObject().IsActive() || !hub->CurrentTournament || !hub->SelectedOpponent || !hub->CurrentTournamentPlayerData) return;
    List<std::string> ids;
    for (const Ptr<WrestlerItem>& superstar : hub->CurrentTournamentPlayerData->offensiveSS) ids.Add(std::string(superstar->Form->ID));
    const Ptr<LKBattleLogEntry>& revenged = screen.revenged();
    BattleConnectionManager_R50::Instance()->SetVersusBattleData(
        hub->CurrentTournament->ID, hub->SelectedOpponent->ID, ids, bool(revenged), revenged ? revenged->matchId : "");
    State().isPopulatedEndPVPMatchData = false;
    ICMultiplayer::lastPVPBattleReward = nullptr;
    CaptchaPopupController::CountBattle(State().CurrentActiveQuest);
    SceneFlowManager::SetReturnLocation(SceneFlowManager::ReturnLocation::Pvp);
    LKAnalyticsManager::SetParametersForBattleDataTrack(-1);
    LKAnalyticsManager::SetFlagParametersForBattleDataTrack(hub->SelectedOpponent->flagManager, /*isPlayer=*/false);
    screen.GetComponent<BattleEntry>()->Connect(BattleConnectionManager_R50::BattleType::Versus);
}

static void PassCaptcha(PVPOffensiveSSController& screen)
{
    if (!PVEPrepScreenController::CheckToShowCaptcha(Bind(&screen, &HandOver))) HandOver(screen);
}

void VersusStart::Begin(PVPOffensiveSSController& screen)
{
    if (const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance(); lobby && lobby->IsPlayerJoinedRoom())
        return FBLobbyUI_R53::ShowWarningBattleLock();
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    if (!hub || !hub->CurrentTournament || !hub->CurrentTournamentPlayerData) return;
    const Ptr<VersusTourneyItemData> tourney = hub->CurrentTournament;
    const Ptr<LKTournamentPlayerData> standing = hub->CurrentTournamentPlayerData;
    if (!MayFight(screen, *tourney, *standing)) return;

    const Team& team = standing->offensiveSS;
    Describe(screen.selectedOpponent(), *tourney, team, screen.revenged());
    const Team& foes = State().OpponentWrestlers;
    if (!PVEPrepScreenController::CheckForWarningMessage(team[0], team[1], foes[0], foes[1], Bind(&screen, &PassCaptcha)))
        PassCaptcha(screen);
}
