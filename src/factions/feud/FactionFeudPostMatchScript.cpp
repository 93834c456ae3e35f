/*
 * Shows the result of a feud fight and writes its outcome into both superstars. PushRoutine reads
 * the facts from the ScreenInfo, fills the screen before it comes in, and asks the manager for an
 * update after that. Closing hands control to the post-match controller that was passed in, which
 * leaves the feud fight.
 */
#include "factions/feud/FactionFeudPostMatchScript.h"

#include "battle/results/PostMatchController_r16.h"
#include "battle/rules/PlayerState.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchSummaryTileScript.h"
#include "pvp/cards/FightCardLook.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

static const ScreenFacts s_facts(
    "frontEnd_factionfeud_postmatch", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(FactionFeudPostMatchScript)
{
    TEMPLATE("Prefabs/frontEnd_factionfeud_postmatch");
    FIELDS(WrestlerSlot1, WrestlerSlot2, titleText, val_WarScore)
    OPTIONAL_FIELDS(look, summary, VictoyGOs, InjuredGOs)
    BUTTONS(OnClickClose)
}

// Whoever has lost is out, however the battle left him.
static Ptr<WrestlerItem> SetHealth(PlayerType side, bool hasWon)
{
    const Ptr<PlayerState> fighter = FactionFeudMatchSummaryTileScript::FirstFighter(side);
    const Ptr<WrestlerItem> superstar = fighter ? fighter->Wrestler : nullptr;
    // A winner keeps his remaining HP but never less than 0, so 250 stays 250 and -5 becomes 0. A
    // loser gets 0 even with 250 left.
    if (superstar) superstar->SetCurrentHP(hasWon ? std::max(int(fighter->HP()), 0) : 0);
    return superstar;
}

static void ShowFighter(const Ref<WrestlerTileScript>& tile, const Ptr<WrestlerItem>& superstar)
{
    // Without a superstar the tile is hidden and left unfilled.
    Switch(tile, bool(superstar));
    if (!superstar) return;
    tile->TileMode = WrestlerTileMode::MapPortrait;
    tile->Populate(superstar);
}

Routine FactionFeudPostMatchScript::PushRoutine(Ptr<ScreenInfo> info)
{
    postMatchController = info->TryGet<Ref<PostMatchController_r16>>("infoPostMatchCon");
    const FactionFeudManager& feuds = *FactionFeudManager::Instance();
    if (look && feuds.curFactionFeud) look->Show(FightCardTheme::Of(*feuds.curFactionFeud));
    val_WarScore->SetText(Grouped(info->TryGet<int>("infoWarScore")));
    Fill(info->TryGet<bool>("infoMatchVictory"));
    co_await UIScreen::PushRoutine(info);
    FactionFeudManager::Instance()->UnifiedUpdate(UnifiedUpdateCallbackFlag::None);
}

void FactionFeudPostMatchScript::Fill(bool isVictory)
{
    // SetHealth comes first, so that the tile is filled and IsInjured is asked once the new HP is
    // set.
    const Ptr<WrestlerItem> own = SetHealth(PlayerType::User, isVictory);
    ShowFighter(WrestlerSlot1, own);
    // The opponent has won exactly when the player hasn't, hence the negated result.
    ShowFighter(WrestlerSlot2, SetHealth(PlayerType::Opponent, !isVictory));
    const bool isInjured = !isVictory && own && own->IsInjured();
    titleText->SetText(ZQXLocalization::Get(isVictory ? "!!FF_DOMINATING" : isInjured ? "!!FC_INJURED_LABEL" : "!!FF_NICE_TRY"));
    for (const Ref<SceneObject>& part : VictoyGOs) Switch(part, isVictory);
    for (const Ref<SceneObject>& part : InjuredGOs) Switch(part, isInjured);
    if (summary) summary->Populate();
}

void FactionFeudPostMatchScript::OnClickClose()
{
    if (IsClosing()) return;
    // The exchange clears the member before the call, so a repeated close can't lead on twice.
    if (const Ref<PostMatchController_r16> results = std::exchange(postMatchController, nullptr)) results->OnClickExitFactionFeud();
    CloseScreen();
}
