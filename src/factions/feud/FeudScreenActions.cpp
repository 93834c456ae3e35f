// FactionFeudController: what the player can do.
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudBrawlTileScript.h"
#include "factions/feud/FactionFeudChatController.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudModalsScript.h"
#include "factions/feud/FeudTeamInfo.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

using Feuds = FactionFeudManager;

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

void FactionFeudController::OnClickTeamInfo() { teamInfo->Toggle(); }

void FactionFeudController::Back()
{
    if (teamInfo->IsShown()) teamInfo->Hide();
    else if (ffChatController && ffChatController->IsChatPopupShown()) ffChatController->HideChatPopup();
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
    if (word == "join") return OnClickGo(); // the line-up has been healed for it
    if (word == "teamsetup" && !feuds.isPlayerTeamSet && !HasLineUp()) return OnClickSetupTeam();
    if (word != "selectopponent" || !feuds.curOpponentMatchup || TellIfKnockedOut() || feuds.ShouldShowHealthPopup()) return;
    if (feuds.GetClaimedOpponent()) OnClickBattle();
    else if (feuds.CheckIfOppsToClaim()) OnClickSelectOpponent("");
}
