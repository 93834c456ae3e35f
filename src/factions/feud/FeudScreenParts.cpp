// FactionFeudController: what its parts show.
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudBrawlTileScript.h"
#include "factions/feud/FactionFeudChatController.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FeudBanner.h"
#include "factions/feud/FeudFront.h"
#include "ui/TemplateParts.h"

using Feuds = FactionFeudManager;

void FactionFeudController::ShowParts()
{
    const Feuds& feuds = *Feuds::Instance();
    const bool isBrawl = feuds.IsBrawling() && feuds.curAllianceMatchup && feuds.curOpponentMatchup;
    Switch(TopBarRoot, !isBrawl);
    Switch(front, !isBrawl);
    Switch(brawlTileParent, isBrawl);
    ShowButtons();
    if (isBrawl) return ShowBrawlTile();
    if (brawlTile) DestroySoon(&brawlTile->GetObject());
    brawlTile = nullptr;
    banner->Show(currentDisplayMode);
    front->Show(currentDisplayMode);
}
void FactionFeudController::UpdateLeaderboardUI() { front->PopulateTopFactions(); }

// Only what can be done now.
void FactionFeudController::ShowButtons()
{
    using enum DisplayMode;
    const bool isActive = Feuds::Instance()->curState() == Feuds::Active;
    const bool isBrawl = currentDisplayMode == BrawlingClaimedOpp || currentDisplayMode == BrawlingNoOpp;
    const Feuds& feuds = *Feuds::Instance();
    const bool isBeaten = Feuds::CheckIfDefeated(feuds.curPlayerRoster), hasClaim = currentDisplayMode == BrawlingClaimedOpp;
    Switch(fightButton, isBrawl && CheckIfJoined() && (isBeaten || hasClaim || feuds.CheckIfOppsToClaim()));
    Write(val_Fight, ZQXLocalization::Get(isBeaten ? "!!FF_BUTTON_HEAL" : "!!FF_BUTTON_FIGHT"));
    Switch(scoresButton, isBrawl);
    Switch(ranksButton, isBrawl);
    const bool hasTeam = isBrawl || currentDisplayMode == PendingSearching; // which has something to talk about
    Switch(chatButton, hasTeam);
    if (!hasTeam && ffChatController && ffChatController->IsChatPopupShown()) ffChatController->HideChatPopup();
    Switch(lineUpButton, !isBrawl);
    Switch(joinButton, isActive && currentDisplayMode == PendingUnjoined && HasLineUp());
    Switch(leaveButton, isActive && currentDisplayMode == PendingJoined);
}

// ---- The brawl

void FactionFeudController::ShowBrawlTile()
{
    if (brawlTile) return brawlTile->RefreshDisplay();
    Empty(brawlTileParent);
    brawlTile = Instantiate(brawlTilePrefab, brawlTileParent)->GetComponent<FactionFeudBrawlTileScript>();
    brawlTile->Populate(isStats);
    val_StatsScores->SetText(ZQXLocalization::Get(isStats ? "!!BUTTON_SCORES" : "!!BUTTON_STATS"));
}
