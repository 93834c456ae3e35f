#include "analytics/LKAnalyticsManager.h"
#include "analytics/BattleDataTrack.h"
#include "analytics/BattlePace.h"
#include "analytics/LKAnalyticsTransaction.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Log.h"
#include "engine/core/NotBuilt.h"
#include "items/CurrencyData.h"
#include "items/posters/MomentPosterItem.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/popups/ToastController.h"

DESCRIBE(LKAnalyticsManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

void LKAnalyticsManager::ReportStartupTime(const std::string& label) { NOT_BUILT(); }
void LKAnalyticsManager::TrackDebugEvent(const std::string& key, const std::string& value)
{
    NOT_BUILT();
    LogInfo(key + ": " + value);
}
void LKAnalyticsManager::TrackCurrencyTransaction(
    const std::string& currencyId, int64_t delta, int64_t total, const Ptr<LKAnalyticsTransaction>& transaction, const std::string& value)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackGameTransaction(const std::string& itemId, const std::string& itemName, int64_t quantity, int64_t balance,
    const Value& extra, const Ptr<LKAnalyticsTransaction>& transaction, const std::string& value)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackErrorNotification(const std::string& type, const std::string& number, const std::string& header,
    const std::string& message, const List<Ptr<WrestlerItem>>& superstars)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackExceptionEvent(const std::string& condition, const std::string& stack) { NOT_BUILT(); }
void LKAnalyticsManager::TrackHardQuitEvent(const std::string& info) { NOT_BUILT(); }
void LKAnalyticsManager::TrackFirstStepFTUE(const std::string& step) { NOT_BUILT(); }
void LKAnalyticsManager::TrackPlayerResponseEvent(
    const std::string& url, double seconds, bool isHttpError, bool isNetworkError, int status, bool isRetry, const std::string& more)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackPlayerResponseErrorEvent(
    const std::string& url, double seconds, bool isHttpError, bool isNetworkError, int status, bool isRetry, const std::string& more)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackAllianceHelpData(const std::string& type, const std::string& superstarId, const std::string& superstarName)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackUI(const TrackUIData_R49& data, bool sendNow) { NOT_BUILT(); }
void LKAnalyticsManager::TrackUserInterface(const std::string& name) { NOT_BUILT(); }
void LKAnalyticsManager::TrackFactionProgression(const std::string& type, const std::string& attributeType) { NOT_BUILT(); }
void LKAnalyticsManager::TrackTermOfUseToast(bool shown) { NOT_BUILT(); }
void LKAnalyticsManager::TrackConnect(const std::string& connection) { NOT_BUILT(); }
void LKAnalyticsManager::TrackFacebookConnect(const std::string& id, const std::string& mail) { NOT_BUILT(); }
void LKAnalyticsManager::TrackStartingQuantities() { NOT_BUILT(); }
void LKAnalyticsManager::TrackStartupBPProcessingEvent(const std::string& detail, int64_t bytes) { NOT_BUILT(); }
void LKAnalyticsManager::TrackStartupTimingEvent(
    const std::string& phase, double start, double duration, double total, const std::string& size, const std::string& unfinished)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackBattleActionEvent(const std::string& action, const std::string& data) { NOT_BUILT(); }
void LKAnalyticsManager::TrackBattleNetwork(const std::string& url, double seconds, int status, const std::string& reply) { NOT_BUILT(); }
void LKAnalyticsManager::TrackBattleStartEvent(const std::string& battleInfo, const std::string& domain) { NOT_BUILT(); }
void LKAnalyticsManager::TrackBattleStartTimeEvent(double seconds, const std::string& battleType) { NOT_BUILT(); }
void LKAnalyticsManager::TrackBattlePhaseEvent(const std::string& phase, const std::string& data, double seconds, const std::string& replay)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackBattleLogicStuckOrNREEvent(
    const std::string& battleType, const std::string& battleId, const std::string& errorType, const std::string& replay)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackBattleClientExceptionEvent(
    const std::string& battleType, const std::string& battleId, const std::string& error)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackBattleConnectSocketErrorEvent(const std::string& error, const std::string& domain) { NOT_BUILT(); }
void LKAnalyticsManager::TrackAppStateChangeEvent(const std::string& name, bool value, bool isInBattle) { NOT_BUILT(); }
void LKAnalyticsManager::TrackEventFromBattleLogic(const List<std::string>& data) { NOT_BUILT(); }
void LKAnalyticsManager::SetParametersForBattleDataTrack(int opponentTalent) { NOT_BUILT(); }
void LKAnalyticsManager::SetFlagParametersForBattleDataTrack(const Ptr<FlagManager>&, bool) { NOT_BUILT(); }
void LKAnalyticsManager::InitDataTrackForTicketedBattle() { NOT_BUILT(); }
void LKAnalyticsManager::SetLoadingTimeParametersForBattleDataTrack() { NOT_BUILT(); }
void LKAnalyticsManager::SetBattleEvent(const std::string& key, const Value& value) { NOT_BUILT(); }
void LKAnalyticsManager::SendBattleDataTrack(const BattleDataTrack& track)
{
    if (!track.reward) // the end of the battle
        for (const auto& [key, value] : BattlePace::Current().Close().Map()) SetBattleEvent(key, value);
    NOT_BUILT();
}
void LKAnalyticsManager::TrackFactionBossEvent(const std::string&, const FBRoomData_R53&, const std::string&, const std::string&)
{
    NOT_BUILT();
}
void LKAnalyticsManager::SetTotalHealing(int healing) { NOT_BUILT(); }
void LKAnalyticsManager::SetWinForBattleDataTrack(bool) { NOT_BUILT(); }
void LKAnalyticsManager::SetEndHPParametersForBattleDataTrack(const List<int>&) { NOT_BUILT(); }
void LKAnalyticsManager::SetEndHPParametersOpponentForBattleDataTrack(const List<int>&) { NOT_BUILT(); }
void LKAnalyticsManager::AddCritDodgeToBattleEndAnalytic(const PlayerState&, int, bool) { NOT_BUILT(); }
void LKAnalyticsManager::SetBattleDurationForBattleDataTrack() { NOT_BUILT(); }
void LKAnalyticsManager::SendDataTrackForTicketedBattle() { NOT_BUILT(); }
void LKAnalyticsManager::OnReConnected(int times) { NOT_BUILT(); }
void LKAnalyticsManager::OnAutoPlayStateChange(bool isOn) { BattlePace::Current().OnAutoPlay(isOn); }
void LKAnalyticsManager::OnSpeedUpValueChange(float speed) { BattlePace::Current().OnSpeed(speed); }
void LKAnalyticsManager::SetBoostForSS(int slot, const List<Ptr<MomentPosterBoostItem>>& boosts) { NOT_BUILT(); }
void LKAnalyticsManager::TrackPlayerLevelup(int level, int64_t secondsSinceLast) { NOT_BUILT(); }
void LKAnalyticsManager::TrackLevelUpEvent(
    int level, const std::string& itemId, int64_t amount, const Ptr<LKAnalyticsTransaction>& transaction)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackProposal_Gold(const StoreData& package, const ProposalContext& context, ProposalActionType action, int order,
    const std::string& tagline, const std::string& body, const std::string& featuredItem, const std::string& transactionId)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackProposal_Cash(const StoreData& package, const ProposalContext& context, ProposalActionType action, int order,
    const std::string& tagline, const std::string& body, const std::string& featuredItem, const std::string& transactionId)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackProposal_Offer(const OffersData& offer, const ProposalContext& context, ProposalActionType action, int order,
    const std::string& tagline, const std::string& body, int64_t whole, int64_t left, const std::string& transactionId)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackPayment(const Payment&) { NOT_BUILT(); }
void LKAnalyticsManager::TrackCashContractClaim(const std::string&, int64_t, int64_t, int, int) { NOT_BUILT(); }
void LKAnalyticsManager::TrackPlayerRecycleItems(
    const std::string& recycledId, const std::string& earnedId, int64_t quantity, int64_t balance)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackPlayerEarnAfterRecycle(
    const std::string& recycledId, const std::string& earnedId, int64_t quantity, int64_t balance)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackWrestlerRecruitGameTransaction(
    const std::string& rowId, const std::string& name, int64_t quantity, const Ptr<LKAnalyticsTransaction>& transaction, const Value& extra)
{
    NOT_BUILT();
}
Ptr<LKAnalyticsTransaction> LKAnalyticsManager::SetBasicInfoForGachaGameTransaction(const Ptr<GachaEventStatus>&, int64_t)
{
    NOT_BUILT();
    return LKAnalyticsTransaction::IGNORE();
}
void LKAnalyticsManager::TrackGacha(
    const Ptr<GachaEventStatus>&, const RewardEntry&, int64_t, bool, const Ptr<LKAnalyticsTransaction>&, bool)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackGrabBagOpenItem(const GrabBagOpenData&, const RewardEntry&, const Ptr<LKAnalyticsTransaction>&)
{
    NOT_BUILT();
}
void LKAnalyticsManager::SendFreeBagTrackLog(const std::string& bagId, const std::string& action, const std::string& step) { NOT_BUILT(); }
void LKAnalyticsManager::SendLeagueObjectiveComplete(
    const std::string& objective, int64_t before, int64_t now, int64_t required, bool claimed, bool allClaimed, int league)
{
    NOT_BUILT();
}
void LKAnalyticsManager::SetProperty(const std::string& name, const std::string& value) { NOT_BUILT(); }
void LKAnalyticsManager::ClearDevicePropertiesForUser() { NOT_BUILT(); }
void LKAnalyticsManager::ClearBattleItemTrackingDict() { NOT_BUILT(); }
void LKAnalyticsManager::SetPaymentFunnelCategory(PaymentFunnelCategory category) { NOT_BUILT(); }
void LKAnalyticsManager::TriggerInterstitialForLeanPlum(const std::string& trigger, const std::string& name, const std::string& value)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackRBEActiveEvents(const std::string& current, const std::string& last) { NOT_BUILT(); }
void LKAnalyticsManager::TrackItemTransaction(const std::string&, int64_t, int64_t, const std::string&, const Ptr<LKAnalyticsTransaction>&)
{
    NOT_BUILT();
}
void LKAnalyticsManager::R39TrackDustMultiple(
    const std::string& currencyId, const std::string& paidAs, int64_t delta, int64_t total, const Ptr<LKAnalyticsTransaction>& transaction)
{
    NOT_BUILT();
}
List<int> LKAnalyticsManager::GetAbilityData(const WrestlerItem& superstar)
{
    NOT_BUILT();
    return {};
}
List<int> LKAnalyticsManager::GetPlayerStats(const WrestlerItem& superstar)
{
    List<int> stats;
    for (WrestlerStat stat : All<WrestlerStat>()) stats.Add(superstar.GetStat(stat));
    return stats;
}
void LKAnalyticsManager::TrackSuperstarProgression(const std::string& groupId, const std::string& action) { NOT_BUILT(); }
void LKAnalyticsManager::TrackSuperstarProgression(const std::string& groupId, const List<int>& abilitiesBefore, int talentBefore,
    int levelBefore, const List<int>& statsBefore, SuperStarProgressionType type, const std::string& bossBreaker)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackSSLevelup(const Ptr<WrestlerItem>& superstar, const List<int>& statsBefore, const List<int>& statsNow,
    bool evolved, bool meetsRequirement, int64_t softCurrency, bool awakened, int collectionMax, bool fused)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackTrainer(const Ptr<WrestlerItem>& trainee, const Ptr<WrestlerItem>& trainer, bool comes) { NOT_BUILT(); }
void LKAnalyticsManager::SetParametersForAbilitySkillUpDataTrack(
    const Ptr<WrestlerItem>& superstar, const Ptr<AbilityItem>& move, int price)
{
    NOT_BUILT();
}
void LKAnalyticsManager::SendAbilitySkillUpDataTrack(const std::string& note) { NOT_BUILT(); }
void LKAnalyticsManager::TrackEntourageEvent(
    const std::string& action, const Ptr<WrestlerItem>& trainer, const Ptr<WrestlerItem>& trainee, bool isEffective, int slot)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackVipProgression(int level, int points) { NOT_BUILT(); }
void LKAnalyticsManager::TrackFlagEvent(const Ptr<FlagData>&, const Ptr<FlagSlotData>&, FlagAction) { NOT_BUILT(); }
void LKAnalyticsManager::TrackFlagSlotEvent(const Ptr<FlagSlotData>&, FlagAction) { NOT_BUILT(); }
void LKAnalyticsManager::TrackMomentProgression(const std::string& action, const Ptr<MomentPosterItem>& poster, int64_t experience)
{
    NOT_BUILT();
}
void LKAnalyticsManager::CheckAndSendMomentPosterReadyToUnlock(const Ptr<CurrencyData>& token, int64_t before, int64_t now)
{
    if (token->CurrencyCategory != CurrencyCategoryEnum::MomentPosterToken) return;
    const Ptr<MomentPosterItem> poster = PlayerInfoScript::Resources().MomentPosters.Find([&](const Ptr<MomentPosterItem>& one) {
        return !one->IsUnlocked() && one->TokenID() == token->ID && before < one->TokenAmount() && one->TokenAmount() <= now;
    });
    if (!poster) return;
    TrackMomentProgression("ready_to_unlock", poster);
    if (!MiscParams::Instance().DisableMomentPosterToast)
        ToastController::ShowActionableToast(
            ZQXLocalization::Fill("!!R57_TOAST_READY_TO_UNLOCK", poster->DisplayName()), "larkspur://dat.Action.moment_poster");
}
void LKAnalyticsManager::AddBattleConsumableUsed(int slot) { NOT_BUILT(); }
void LKAnalyticsManager::AddBattlePlayerMovesUsed() { NOT_BUILT(); }
void LKAnalyticsManager::OnPlayerUseBossBreaker() { NOT_BUILT(); }
void LKAnalyticsManager::OnResurrect() { NOT_BUILT(); }
void LKAnalyticsManager::SetBattleStartTimeForBattleDataTrack() { NOT_BUILT(); }
void LKAnalyticsManager::TrackingStrapsProgression(const std::string&, const Ptr<BeltItem_R39>&, const Ptr<WrestlerItem>&, int64_t, int64_t)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackingRuneProgression(const Ptr<RuneItem_R39>&, RuneAction, bool) { NOT_BUILT(); }
