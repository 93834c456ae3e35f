// RosterTokenEvoController: what has become of the superstar.
#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/inventory/InventoryTileScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/scene/Instantiate.h"
#include "events/calendar/GameNoticeManager.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/hub/RosterTokenEvoController.h"
#include "superstars/hub/UpgradeRules.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/EvoParams.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/moves/MoveMiniTileScript.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/RarityStarTileScript.h"
#include "superstars/trainers/EntourageChange.h"
#include "ui/effects/ParticleCanvasController.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

using Screen = RosterTokenEvoController;

// Seconds
static constexpr float kInitialWait = 0.5f, kTokenInterval = 0.18f, kMoveUnlockWait = 1, kLevelTextWait = 0.5f, kContinueWait = 1.5f,
                       kFuseWait = 1, kStarInterval = 0.2f, kGateInterval = 0.03f;

Routine Screen::FinishEvoAndGoBack(Ptr<WrestlerItem> before, Ptr<WrestlerItem> evolved, bool isAwakening)
{
    const int64_t cost = Cost();
    m_lock = std::make_unique<InputLock::Hold>();
    for (const Ref<SceneObject>& part : mTokenInfoObject) Switch(part, false);
    EvoVfxStart = false;
    PopulateAfterEvoScreen(*before);
    co_await Seconds(kInitialWait);
    for (const Ref<InventoryTileScript>& tile : TokenTiles) {
        if (tile) PlayTween(tile->FadeOutTween);
        PlaySound(EvoSound);
        co_await Seconds(kTokenInterval);
    }
    EvoVfxStart = true;
    co_await Seconds(kMoveUnlockWait);
    AddNewMoves(*evolved);
    UpgradeRules::MarkNewPlaces(*before, *evolved);
    StartRoutine(EvoMaxLevelUpSequence(evolved));
    co_await Seconds(kContinueWait);

    m_report.SendLevelUp(evolved, isAwakening ? UpgradeReport::Kind::ENHANCE : UpgradeReport::Kind::EVO, cost);
    m_report.SendProgression(*evolved, UpgradeReport::Kind::EVO);
    EntourageChange::ReportNewStrength(evolved);
    mTargetSS = evolved;
    co_await WaitForPlayer();

    if (!isAwakening) GameNoticeManager::InviteToSurvey(4);
}

Routine Screen::FinishFuseAndGoBack(Ptr<WrestlerItem> before, Ptr<WrestlerItem> fused)
{
    m_lock = std::make_unique<InputLock::Hold>();
    ShowLevel(*before);
    PopulateAfterFuseScreen(*before, *fused);
    EvoVfxStart = true;
    co_await Seconds(kFuseWait);
    AddNewMoves(*fused);
    StartRoutine(EvoMaxLevelUpSequence(fused));
    const Ptr<WrestlerItem> owned = PlayerInfoScript::Resources().GetWrestler(std::string(fused->Form->ID));
    for (Ptr<WrestlerItem>& fighter : PlayerInfoScript::State().PlayerWrestlers)
        if (owned && fighter && fighter->Form->GroupID() == fused->Form->GroupID()) fighter = owned;
    co_await WaitForPlayer();
}

Routine Screen::WaitForPlayer()
{
    m_lock = nullptr;
    mWaitForClick = true;
    Switch(continueButton, true);
    co_await Until([this] { return !mWaitForClick; });
}

// ---- Stars

void Screen::AddStar(int index, const WrestlerItem& before, const StarChange& change)
{
    const Ref<RarityStarTileScript> star = Instantiate(RarityStarTemplate, RarityStarParent)->GetComponent<RarityStarTileScript>();
    if (index < before.StartedRarity) star->SetStarColor(before.Form->Tier());
    else star->SetBlankStarColor(before.Form->Tier());
    Switch(star, index < before.Form->Rarity());
    StartRoutine(StarUpgradeSequence(star, index, change));
}

void Screen::PopulateAfterEvoScreen(const WrestlerItem& before)
{
    WrestlerTier tier = before.Form->Tier();
    int rarity = before.Form->Rarity();
    before.GetNextTierAndRarity(tier, rarity);
    Empty(RarityStarParent);
    for (int i = 0; i < rarity; ++i)
        AddStar(i, before, {.tier = tier, .isBlank = i >= before.StartedRarity, .delay = kStarInterval * float(i)});
    ShowMoves(before);
}

void Screen::PopulateAfterFuseScreen(const WrestlerItem& before, const WrestlerItem& fused)
{
    const int rarity = fused.Form->Rarity();
    Empty(RarityStarParent);
    for (int i = 0; i < rarity; ++i) AddStar(i, before, {.tier = fused.Form->Tier(), .delay = kStarInterval * float(i) + kFuseWait});
    ShowMoves(before);
}

Routine Screen::StarUpgradeSequence(Ref<RarityStarTileScript> star, int index, StarChange change)
{
    const Ref<RosterSuperstarHubController> hub = FindOnStack<RosterSuperstarHubController>();
    while (!EvoVfxStart) co_await Seconds(kGateInterval);
    co_await Seconds(change.delay);
    if (!star) co_return;
    if (change.isBlank) star->SetBlankStarColor(change.tier);
    else star->SetStarColor(change.tier);
    Switch(star, true);
    PlayTween(star->EvolveTween);
    if (!hub) co_return;
    hub->SetFusedStar(index, change.tier, change.isBlank);
    PlaySound(StarSound);
}

// ---- Moves, in two columns

Ref<MoveMiniTileScript> Screen::AddMoveTile(const WrestlerItem& superstar, int slot)
{
    if (mMoveTileRoot.empty() || slot >= superstar.InnateCards.Count()) return nullptr;
    const Ref<SceneObject>& column = mMoveTileRoot[size_t(slot) % mMoveTileRoot.size()];
    const Ref<MoveMiniTileScript> tile = Instantiate(MoveTileTemplate, column)->GetComponent<MoveMiniTileScript>();
    tile->Populate(superstar.InnateCards[size_t(slot)]);
    MoveTiles.Add(tile);
    return tile;
}

void Screen::ShowMoves(const WrestlerItem& superstar)
{
    for (const Ref<SceneObject>& column : mMoveTileRoot) Empty(column);
    MoveTiles.clear();
    for (int slot = 0; slot < superstar.GetUnlockedAbilityCount(); ++slot) AddMoveTile(superstar, slot);
}

void Screen::AddNewMoves(const WrestlerItem& superstar)
{
    for (int slot = MoveTiles.Count(); slot < superstar.GetUnlockedAbilityCount(); ++slot)
        if (const Ref<MoveMiniTileScript> tile = AddMoveTile(superstar, slot)) tile->PlayUpgradeTween();
}

// ---- His cap

void Screen::ShowLevel(const WrestlerItem& superstar)
{
    Write(MaxLevelAfterEvo, Grouped(superstar.Level()) + " / " + Grouped(superstar.Form->MaxLevelAfterEvo()));
}

Routine Screen::EvoMaxLevelUpSequence(Ptr<WrestlerItem> superstar)
{
    co_await Seconds(kLevelTextWait);
    ShowLevel(*superstar);
    Switch(LevelUpEffect, false); // begins anew
    Switch(LevelUpEffect, true);
    PlaySound(LevelUpSound);
}
