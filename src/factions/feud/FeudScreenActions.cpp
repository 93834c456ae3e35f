// FactionFeudController: what the player can do.
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudBrawlTileScript.h"
#include "factions/feud/FactionFeudChatController.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudModalsScript.h"
#include "factions/feud/FactionFeudOpponentSelectionController.h"
#include "factions/feud/FactionFeudRequests.h"
#include "factions/feud/FeudWays.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "pvp/HealModalsScript.h"
#include "superstars/model/WrestlerItem.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

using Feuds = FactionFeudManager;

// ---- Into the team and out of it

void FactionFeudController::OnClickGo()
{
    const Feuds& feuds = *Feuds::Instance();
    const Ptr<FactionFeudMember>& lineUp = feuds.curPlayerRoster;
    if (isJoinRequested || !lineUp || !feuds.curFactionFeud) return;
    const int count = int(std::ranges::count_if(lineUp->wrestlers, [](const Ptr<WrestlerItem>& superstar) { return bool(superstar); }));
    const int needed = std::max(feuds.curFactionFeud->MinSuperstarsRequired, 1);
    if (count < needed)
        return SimplePopupController::Instance()->ShowMessage(
            ZQXLocalization::Get("!!FF_MIN_SUPERSTARS_REQUIRED_TITLE"), ZQXLocalization::Fill("!!FF_MIN_SUPERSTARS_REQUIRED_DESC", needed));
    HealModalsScript::HealFirst(lineUp->wrestlers, /*isFightCard=*/false, Bind(this, &FactionFeudController::JoinPendingMatchup));
}

// A team that is full may still have a place for him: the server then looks whether everybody in it is ready.
void FactionFeudController::JoinPendingMatchup()
{
    Feuds& feuds = *Feuds::Instance();
    if (feuds.isSendingJoinTeamRequest) return;
    const Ptr<FactionFeudMatchup>& team = feuds.curPendingMatchup;
    const bool isFull = team && team->GetMemberCount() > 0 && team->GetMemberCount() >= feuds.curFactionFeud->maxMember;
    isJoinRequested = feuds.isSendingJoinTeamRequest = true;
    const auto request = Multiplayer::JoinTeamR56(nullptr, /*forceJoin=*/0, /*fixTeam=*/isFull)
                             ->IfLost(Bind(&feuds, [](Feuds& self, bool) { // also when the game starts anew
                                 self.isSendingJoinTeamRequest = false;
                                 self.JoinAttemptComplete();
                             }));
    Multiplayer::ExecuteWithBlocking(request);
}

void FactionFeudController::OnClickLeave()
{
    if (std::exchange(isUnjoinRequested, true)) return;
    Multiplayer::ExecuteWithBlocking(
        Multiplayer::LeaveTeamR56()->IfLost(Bind(Feuds::Instance().get(), [](Feuds& self, bool) { self.UnjoinAttemptComplete(); })));
}

// ---- The line-up

// Whoever has claimed nobody yet should begin in good health.
void FactionFeudController::ShowHealthPopup()
{
    if (const Ptr<FactionFeudMember>& lineUp = Feuds::Instance()->curPlayerRoster)
        HealModalsScript::HealFirst(lineUp->wrestlers, /*isFightCard=*/false, Bind(this, [](FactionFeudController& self) {
            if (Feuds::Instance()->GetClaimedOpponent()) self.OnClickBattle();
            else self.OnClickSelectOpponent("");
        }));
}

void FactionFeudController::OnClickMyTeam()
{
    const Feuds& feuds = *Feuds::Instance();
    const auto isNamed = [](const Ptr<FactionFeudMatchup>& team) { return team && !team->factionName.empty(); };
    if (!feuds.curPlayerRoster) return;
    const bool isFixed = !isNamed(feuds.curPendingMatchup) && isNamed(feuds.curAllianceMatchup);
    const Ptr<FactionFeudMatchup>& team = isFixed ? feuds.curAllianceMatchup : feuds.curPendingMatchup;
    if (team) feuds.curPlayerRoster->warScore = team->GetMemberWarScore(PlayerInfoScript::Player().ID);
    if (isFixed) ToastController::ShowInformationalToast(ZQXLocalization::Get("!!FF_TOAST_NO_CHANGE_LINEUP"));
    FeudWays::ShowLineUp(feuds.curPlayerRoster, team);
}
void FactionFeudController::OnClickSetupTeam()
{
    FeudWays::ShowLineUp(Feuds::Instance()->curPlayerRoster, Feuds::Instance()->curPendingMatchup);
}

// ---- Into the fight

static bool TellIfKnockedOut()
{
    if (!Feuds::CheckIfDefeated(Feuds::Instance()->curPlayerRoster)) return false;
    Tell("!!FF_MODAL_KNOCKED_OUT", "!!FF_MODAL_KNOCKED_OUT_DESC");
    return true;
}

void FactionFeudController::OnClickSelectOpponent(const std::string& memberID)
{
    const Feuds& feuds = *Feuds::Instance();
    if (TellIfKnockedOut() || !UIManager::Instance()->IsIdle()) return;
    if (!feuds.CheckIfOppsToClaim()) return RedrawFactionFeudData();
    PlayerInfoScript::State().OpponentWrestler = nullptr;
    UIManager::Instance()->QueuePush(FactionFeudOpponentSelectionController::templateName,
        New<ScreenInfo>(ScreenInfo{{"data", feuds.curOpponentMatchup}, {"memberID", memberID}, {"mode", 0}}));
}

void FactionFeudController::OnClickBattle()
{
    const Feuds& feuds = *Feuds::Instance();
    if (!feuds.curFactionFeud || !feuds.GetClaimedOpponent() || !UIManager::Instance()->IsIdle() || TellIfKnockedOut()) return;
    UIManager::Instance()->QueuePush("frontEnd_event", New<ScreenInfo>(ScreenInfo{{"isPVE", false}, {"isFactionFeud", true}}));
}

// In a brawl nobody can be healed from the roster.
void FactionFeudController::OnClickFight()
{
    const Feuds& feuds = *Feuds::Instance();
    if (!UIManager::Instance()->IsIdle()) return;
    if (Feuds::CheckIfDefeated(feuds.curPlayerRoster) || feuds.ShouldShowHealthPopup()) ShowHealthPopup();
    else if (feuds.GetClaimedOpponent()) OnClickBattle();
    else OnClickSelectOpponent("");
}

// ---- Beside it

void FactionFeudController::OnClickLeaderboard() { Feuds::Instance()->DisplayFactionFeudLeaderboardScreen(); }
void FactionFeudController::OnClickHelp() { FeudWays::ShowRules(); }

void FactionFeudController::OnClickStatsScores()
{
    isStats = !isStats;
    val_StatsScores->SetText(ZQXLocalization::Get(isStats ? "!!BUTTON_SCORES" : "!!BUTTON_STATS"));
    if (brawlTile) brawlTile->RefreshStatsScores(isStats);
}

void FactionFeudController::OnClickShowTeamChat()
{
    if (!ffChatController) return;
    if (ffChatController->IsChatPopupShown()) return ffChatController->HideChatPopup();
    Switch(ffChatController, true);
    ffChatController->ShowChatPopup();
}

void FactionFeudController::Back()
{
    if (ffChatController && ffChatController->IsChatPopupShown()) ffChatController->HideChatPopup();
    else UIScreen::Back();
}

void FactionFeudController::CheckToDisplayRulePopup()
{
    const Ptr<FactionFeudData>& feud = Feuds::Instance()->curFactionFeud;
    if (!feud || TutorialController::IsTeaching() || Feuds::Instance()->curState() == Feuds::Inactive) return;
    if (!FactionFeudModalsScript::HasSeenRulesOf(feud->ID)) FactionFeudModalsScript::ShowRulesNext();
}

// ---- Where the player wanted to go on to. A word that leads nowhere leaves him here.

void FactionFeudController::Route()
{
    const std::string word = std::exchange(routing, {});
    const Feuds& feuds = *Feuds::Instance();
    if (word == "leaderboard") return OnClickLeaderboard();
    if (word == "teamsetup" && !feuds.isPlayerTeamSet && !HasLineUp()) return OnClickSetupTeam();
    if (word != "selectopponent" || !feuds.curOpponentMatchup || TellIfKnockedOut() || feuds.ShouldShowHealthPopup()) return;
    if (feuds.GetClaimedOpponent()) OnClickBattle();
    else if (feuds.CheckIfOppsToClaim()) OnClickSelectOpponent("");
}
