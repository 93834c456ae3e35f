/*
 * Shows the prizes of a feud as one row for each tier of ranks. The popup takes the tiers and the
 * player's own tier from FeudPrizes, builds the rows before the screen comes in, and lets each row
 * fill itself.
 */
#include "factions/feud/FactionFeudPrizePopupController.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/feud/FeudPrizes.h"
#include "items/tiles/RewardTileScript.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"

static const ScreenFacts s_prizeFacts(
    "frontEnd_factionfeud_prizepopup", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(FactionFeudLeaderboardTrophyTileScript)
{
    TEMPLATE("Prefabs/Factions/FeudPrize");
    FIELDS(title, boostText, trophy, trophyRoot, myFactionFlag, rewards, rewardTilePrefab)
}
DESCRIBE(FactionFeudPrizePopupController)
{
    TEMPLATE("Prefabs/frontEnd_factionfeud_prizepopup");
    FIELDS(grid, rowTemplate, empty)
}

Routine FactionFeudPrizePopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    // Clears the grid first, since the loop below only adds rows; a second push would otherwise
    // show each tier twice.
    Empty(grid);
    const List<FeudPrizes::Tier> tiers = FeudPrizes::Tiers();
    const int own = FeudPrizes::TierOf(FeudPrizes::OwnRank());
    // With no tiers the loop does nothing, and this notice stands in for the rows.
    Switch(empty, tiers.empty());
    for (int i = 0; i < tiers.Count(); ++i) {
        const auto row = Instantiate(rowTemplate, grid)->GetComponent<FactionFeudLeaderboardTrophyTileScript>();
        row->Populate(tiers[size_t(i)], i == own);
    }
    co_await UIScreen::PushRoutine(info);
}

void FactionFeudLeaderboardTrophyTileScript::Populate(const FeudPrizes::Tier& tier, bool isOwn)
{
    title->SetText(tier.caption);
    boostText->SetText(tier.boosts);
    Switch(boostText, !tier.boosts.empty());
    Switch(trophyRoot, !tier.trophyArt.empty());
    if (!tier.trophyArt.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(tier.trophyArt, trophy);
    Switch(myFactionFlag, isOwn);
    // Reward tiles are added without removing earlier ones, so a second call on the same row would
    // double them. The search includes inactive objects, as the script may sit on a part of the
    // prefab that is switched off.
    for (const Ptr<RewardEntry>& reward : tier.rewards)
        Instantiate(rewardTilePrefab, rewards)->GetComponentBelow<RewardTileScript>(Inactive::Include)->Populate(reward);
}
