#include "superstars/hub/UpgradeRules.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "net/RequestBuilder.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/EvoParams.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"

bool UpgradeRules::ShowIfLocked(const WrestlerItem& superstar, bool byInvasion)
{
    const char* reason = nullptr;
    if (superstar.InFightCard) reason = "!!R29_FC_INFOBOX_UPGRADE_UNAVAILABLE";
    else if (superstar.InFactionFeud) reason = "!!FF_INFOBOX_UPGRADE_UNAVAILABLE";
    else if (byInvasion && FactionInvasionManager_R28::IsWrestlerUsedInInvasion(superstar))
        reason = "!!INVASION_INFOBOX_UPGRADE_UNAVAILABLE";
    if (reason) ToastController::ShowInformationalToast(ZQXLocalization::Get(reason));
    return reason;
}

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
    if (reason) SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!FC_CANNOT_FUSE"), ZQXLocalization::Get(reason));
    return reason;
}

void UpgradeRules::AskToFuse(const WrestlerItem& superstar, const PosterData& poster, Callback<> confirmed)
{
    std::string text = ZQXLocalization::Get("!!WRESTLER_FUSEUP");
    text = ReplaceAll(text, "<cost>", std::to_string(FuseCost(poster)));
    text = ReplaceAll(text, "<currency>", ZQXLocalization::Get("!!CURRENCY_SOFT"));
    text = ReplaceAll(text, "<name>", superstar.Form->Name());
    SimplePopupController::Instance()->ShowSoftCurrencyPurchasePrompt(text, ZQXLocalization::Get("!!ERR_NOT_ENOUGH_COIN_FUSEUP"),
        FuseCost(poster), std::move(confirmed), true, ZQXLocalization::Get("!!FUSE_UP"), ZQXLocalization::Get("!!Err_Not_Enough_Coin"));
}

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

void UpgradeRules::ShowWhatIsNotAtMax(const WrestlerItem& superstar)
{
    const bool isMaxLevel = superstar.IsMaxLevel(), isMaxMove = superstar.IsAllMovesAtMaxLevel();
    const std::string moves = isMaxMove ? "" : MovesBelowTheirCap(superstar);
    const std::string level = isMaxLevel ? "" : ZQXLocalization::Get("!!R56_LEVEL_NOT_MAX_DESC");
    const char* title = isMaxMove ? "!!R56_LEVEL_NOT_MAX" : isMaxLevel ? "!!ERR_NOT_ALL_MOVES_MAX" : "!!R56_LEVEL_AND_MOVE_NOT_MAX";
    SimplePopupController::Instance()->ShowMessage(
        ZQXLocalization::Get(title), level + (isMaxMove || isMaxLevel ? "" : "\n") + moves, /*playErrorSound=*/true);
}

void UpgradeRules::Send(
    EvoSequenceMode mode, const Ptr<TFServerOp>& request, const MessageCallback& lost, const Ptr<PosterData>& convertedPoster)
{
    if (const Ref<EvoSequenceController> sequence = EvoSequenceController::Instance()) {
        sequence->convertShardPosterData = convertedPoster;
        sequence->ShowLevelUpBanner(mode);
    }
    request->IfLost([lost](bool) { lost(false, {}); });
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
