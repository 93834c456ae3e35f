#include "superstars/hub/UpgradeRules.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "net/RequestBuilder.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/hub/PanelFromEnum.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/EvoParams.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/XPTableData.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"

bool UpgradeRules::ShowIfLocked(const WrestlerItem& superstar, bool byInvasion)
{
    const char* reason = nullptr;
    if (superstar.InFightCard) reason = "!!R29_FC_INFOBOX_UPGRADE_UNAVAILABLE";
    else if (superstar.InFactionFeud) reason = "!!FF_INFOBOX_UPGRADE_UNAVAILABLE";
    else if (byInvasion && FactionInvasionManager_R28::IsWrestlerUsedInInvasion(superstar))
        reason = "!!INVASION_INFOBOX_UPGRADE_UNAVAILABLE";
    if (reason) Toast(reason);
    return reason;
}

// ---- Levels

int UpgradeRules::AffordableLevel(const WrestlerItem& superstar)
{
    return superstar.Form->XpTable()->GetMaxLevelWithCurrentInventory(
        superstar.Xp, PlayerInfoScript::Resources().SoftCurrency(), superstar.MaxLevel());
}

int64_t UpgradeRules::CostOfLevel(const WrestlerItem& superstar, int level)
{
    return superstar.Form->XpTable()->GetXpToReachLevel(level) - superstar.Xp;
}

void UpgradeRules::ShowAlreadyMax(const WrestlerItem& superstar)
{
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!Err_Wrestler_Max_Level_Title"),
        ZQXLocalization::Fill("!!Err_Already_MaxLevelup", superstar.Form->Name()), /*playErrorSound=*/true);
}

void UpgradeRules::AskToMaxOut(const WrestlerItem& superstar, Callback<int> confirmed)
{
    const Ref<SimplePopupController> popups = SimplePopupController::Instance();
    const int now = superstar.Level(), level = AffordableLevel(superstar), highest = superstar.MaxLevel();
    if (now >= highest) return ShowAlreadyMax(superstar);
    if (level <= now)
        return popups->ShowMessage(ZQXLocalization::Get("!!Err_Not_Enough_Coin"),
            ZQXLocalization::Fill("!!Err_Not_Enough_Coin_MaxLevelup", CostOfLevel(superstar, highest)), /*playErrorSound=*/true);
    const int64_t cost = CostOfLevel(superstar, level);
    const std::string coins = ZQXLocalization::Get("!!CURRENCY_SOFT"), name = superstar.Form->Name();
    const bool isHighest = level == highest;
    popups->ShowPurchasePrompt(ZQXLocalization::Get(isHighest ? "!!MAX_SUPERSTAR_TITLE" : "!!MAX_SUPERSTAR_TITLE_SIMPLE"),
        isHighest ? ZQXLocalization::Fill("!!MAX_SUPERSTAR_DESC", cost, coins, name, now, level)
                  : ZQXLocalization::Fill("!!MAX_SUPERSTAR_DESC_SIMPLE", cost, coins, name, level, now, level),
        [confirmed, level] { confirmed(level); });
}

bool UpgradeRules::LevelUpInTutorial(WrestlerItem& superstar, int64_t cost)
{
    if (TutorialController::IsFTUEComplete()) return false;
    const std::string longId = WrestlerMappingSTLDataManager::Instance().GetLongKey(superstar.Form->ID);
    PlayerInfoScript::Resources().ConsumeCurrencyFromInventoryLocal(
        "SoftCurrency", cost, LKAnalyticsTransaction::Make("progression", "Superstar Level Up", ValueMap{{"context", longId}}));
    superstar.Xp += cost;
    if (!superstar.IsInjured()) superstar.SetCurrentHP(superstar.HP());
    return true;
}

// ---- Fusing

int64_t UpgradeRules::FuseCost(const PosterData& poster)
{
    const Ptr<WrestlerData> row = poster.WrestlerToRecruit();
    return EvoParams::Instance().FuseUpCostInSoftCurrency(row->Rarity(), row->Tier());
}

bool UpgradeRules::ShowIfFusingIsDenied(const WrestlerItem& superstar)
{
    const char* reason = nullptr;
    if (superstar.InFightCard) reason = "!!FC_FUSE_UP_DENY";
    else if (superstar.InFactionFeud) reason = "!!FF_FUSE_UP_DENY";
    else if (FactionInvasionManager_R28::IsWrestlerUsedInInvasion(superstar)) reason = "!!INVASION_FUSE_UP_DENY";
    if (reason) Tell("!!FC_CANNOT_FUSE", reason);
    return reason;
}

void UpgradeRules::AskToFuse(const WrestlerItem& superstar, const PosterData& poster, Callback<> confirmed)
{
    std::string text = ZQXLocalization::Get("!!WRESTLER_FUSEUP");
    text = ReplaceAll(text, "<cost>", ZQXLocalization::GetFormattedNumber(FuseCost(poster)));
    text = ReplaceAll(text, "<currency>", ZQXLocalization::Get("!!CURRENCY_SOFT"));
    text = ReplaceAll(text, "<name>", superstar.Form->Name());
    SimplePopupController::Instance()->ShowSoftCurrencyPurchasePrompt(text, ZQXLocalization::Get("!!ERR_NOT_ENOUGH_COIN_FUSEUP"),
        FuseCost(poster), std::move(confirmed), true, ZQXLocalization::Get("!!FUSE_UP"), ZQXLocalization::Get("!!Err_Not_Enough_Coin"));
}

void UpgradeRules::FillManagedSlot(PanelFromEnum from, int slot, const Ptr<WrestlerItem>& fused)
{
    List<Ptr<WrestlerItem>>& lineup = PlayerInfoScript::State().PlayerWrestlers;
    const bool isFromLineup = from == PanelFromEnum::PVE || from == PanelFromEnum::PVP_OffensiveSS;
    if (isFromLineup && slot >= 0 && slot < lineup.Count() && !lineup[size_t(slot)]) lineup[size_t(slot)] = fused;
}

void UpgradeRules::MarkNewPlaces(const WrestlerItem& before, const WrestlerItem& after)
{
    const std::pair<std::string_view, int> kinds[] = {
        {LKPlayerData::SS_TRAINER_BADGE_HEADER,
            after.Form->GetTrainerSlotCountForWrestler() - before.Form->GetTrainerSlotCountForWrestler()},
        {LKPlayerData::SS_MOVE_BADGE_HEADER, after.GetUnlockedAbilityCount() - before.GetUnlockedAbilityCount()}};
    for (const auto& [header, more] : kinds)
        if (more > 0) PlayerInfoScript::Player().SetSSBadgeStackInfo(header, after.Form->GroupID(), more);
}

// ---- Evolving and awakening

UpgradeRules::Question UpgradeRules::AskToEvolve(const WrestlerItem& superstar, int64_t cost)
{
    const std::string coins = ZQXLocalization::Get("!!CURRENCY_SOFT"), name = superstar.Form->Name();
    const int stars = superstar.Form->Rarity();
    if (superstar.CanEvolve())
        return {ZQXLocalization::Get("!!EVO_TITLE"), ZQXLocalization::Fill("!!EVO_DESC", cost, coins, name, stars, stars + 1)};
    const WrestlerTier tier = superstar.Form->Tier();
    return {ZQXLocalization::Get("!!AWAKENING_TITLE"),
        ZQXLocalization::Fill("!!AWAKENING_DESC", cost, coins, name, WrestlerTIerExtensions::ToLocalizedString(tier),
            WrestlerTIerExtensions::ToLocalizedString(WrestlerTier(int(tier) + 1)))};
}

std::string UpgradeRules::MovesBelowTheirCap(const WrestlerItem& superstar)
{
    List<std::string> lines = {
        ZQXLocalization::Get(superstar.CanEvolve() ? "!!ERR_NOT_ALL_MOVES_MAX_EVO" : "!!ERR_NOT_ALL_MOVES_MAX_AWAKENING")};
    for (const Ptr<AbilityItem>& move : superstar.InnateCards)
        if (move && !move->IsAtMaxLevel(superstar)) lines.Add(move->Form->Name());
    return JoinTexts(lines, "\n");
}

// The page on which shards are swapped may still lie above the superstar's own.
static Routine GoToMoves(Ref<RosterSuperstarHubController> hub)
{
    const auto isOnTop = [hub] { return UIManager::Instance()->TopScreen().get() == hub.get(); };
    if (!isOnTop()) UIManager::Instance()->QueuePopToScreen<RosterSuperstarHubController>();
    co_await Until([hub, isOnTop] { return !hub || isOnTop(); });
    if (hub) hub->tabManager->OnClickTab("frontEnd_roster_move_default");
}

static void OpenMoves()
{
    if (const Ref<RosterSuperstarHubController> hub = FindOnStack<RosterSuperstarHubController>())
        UIManager::Instance()->StartRoutine(GoToMoves(hub));
}

void UpgradeRules::ShowWhatIsNotAtMax(const WrestlerItem& superstar)
{
    const bool isMaxLevel = superstar.IsMaxLevel(), isMaxMove = superstar.IsAllMovesAtMaxLevel();
    const std::string moves = isMaxMove ? "" : MovesBelowTheirCap(superstar);
    const std::string level = isMaxLevel ? "" : ZQXLocalization::Get("!!R56_LEVEL_NOT_MAX_DESC");
    const char* title = isMaxMove ? "!!R56_LEVEL_NOT_MAX" : isMaxLevel ? "!!ERR_NOT_ALL_MOVES_MAX" : "!!R56_LEVEL_AND_MOVE_NOT_MAX";
    const std::string body = level + (isMaxMove || isMaxLevel ? "" : "\n") + moves;
    PlayErrorSound();
    if (isMaxMove) return SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get(title), body);
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get(title), body, OpenMoves, ZQXLocalization::Get("!!BUTTON_MOVES"),
        SimplePopupController::PopupPriority::Normal, /*ignoreBackButton=*/false, /*showClose=*/true);
}

// ---- The request and what is shown around it

void UpgradeRules::Send(EvoSequenceMode mode, const Ptr<TFServerOp>& request, const Ptr<PosterData>& convertedPoster)
{
    if (const Ref<EvoSequenceController> sequence = EvoSequenceController::Instance()) {
        sequence->convertShardPosterData = convertedPoster;
        sequence->ShowLevelUpBanner(mode);
    }
    request->AlsoIfLost();
    Multiplayer::ExecuteWithBlocking(request);
}

void UpgradeRules::HideBanner(Callback<> done)
{
    if (const Ref<EvoSequenceController> sequence = EvoSequenceController::Instance()) sequence->HideLevelUpBanner(std::move(done));
    else if (done) done();
}

void UpgradeRules::Celebrate(const Ptr<WrestlerItem>& before, const Ptr<WrestlerItem>& after, EvoSequenceMode mode)
{
    if (const Ref<EvoSequenceController> sequence = EvoSequenceController::Instance())
        sequence->StartEvoEnhanceSequence(before, after, mode);
}
