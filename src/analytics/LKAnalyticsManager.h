#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Value.h"

class AbilityItem;
class BeltItem_R39;
class CurrencyData;
class GachaEventStatus;
class FlagData;
class FlagManager;
class FlagSlotData;
class GrabBagOpenData;
class LKAnalyticsTransaction;
class OffersData;
class PlayerState;
class RewardEntry;
class RuneItem_R39;
class MomentPosterBoostItem;
class MomentPosterItem;
class StoreData;
class WrestlerItem;
struct BattleDataTrack;
struct FBRoomData_R53;
struct ProposalContext;
struct TrackUIData_R49;
enum class ProposalActionType : int;

ENUM(PaymentFunnelCategory, None = 0, StoreHomeScreen, TopBarCashCoinTap)

// Reports what happens in the game. Each event has its own operation.
class LKAnalyticsManager : public Singleton<LKAnalyticsManager> {
    COMPONENT(LKAnalyticsManager, Singleton<LKAnalyticsManager>)
public:
    static void ReportStartupTime(const std::string& label); // since the label before; off the main thread it does nothing
    void TrackDebugEvent(const std::string& key, const std::string& value);
    void TrackCurrencyTransaction(const std::string& currencyId, int64_t delta, int64_t total,
        const Ptr<LKAnalyticsTransaction>& transaction, const std::string& value = {});
    void TrackGameTransaction(const std::string& itemId, const std::string& itemName, int64_t quantity, int64_t balance, const Value& extra,
        const Ptr<LKAnalyticsTransaction>& transaction, const std::string& value = {});
    // `context`: what it was used for.
    void TrackItemTransaction(const std::string& itemId, int64_t amount, int64_t balance, const std::string& context,
        const Ptr<LKAnalyticsTransaction>& transaction);
    void R39TrackDustMultiple(const std::string& currencyId, const std::string& paidAs, int64_t delta, int64_t total,
        const Ptr<LKAnalyticsTransaction>& transaction);
    // ---- Superstars: take the "before" values when the player decides, and report when the server has agreed.
    ENUM_IN_CLASS(SuperStarProgressionType, FUSE = 0, EVO, AWAKEN, ENHANCE, MOVE_UPGRADE, BOSS_BREAKER_UPGRADE, DEFAULT)
    struct EntourageEvents {
        static constexpr char NewContract[] = "new_contract", BreakContract[] = "break_contract", UpdateBonus[] = "update_bonus";
    };
    static List<int> GetAbilityData(const WrestlerItem& superstar); // levels of its moves
    static List<int> GetPlayerStats(const WrestlerItem& superstar); // by WrestlerStat
    void TrackSuperstarProgression(const std::string& groupId, const std::string& action);
    void TrackSuperstarProgression(const std::string& groupId, const List<int>& abilitiesBefore, int talentBefore, int levelBefore,
        const List<int>& statsBefore, SuperStarProgressionType type, const std::string& bossBreaker = {});
    void TrackSSLevelup(const Ptr<WrestlerItem>& superstar, const List<int>& statsBefore, const List<int>& statsNow, bool evolved,
        bool meetsRequirement, int64_t softCurrency, bool awakened, int collectionMax, bool fused);
    void TrackTrainer(const Ptr<WrestlerItem>& trainee, const Ptr<WrestlerItem>& trainer, bool comes);
    // Of a move: before the request, and once it has risen.
    void SetParametersForAbilitySkillUpDataTrack(const Ptr<WrestlerItem>& superstar, const Ptr<AbilityItem>& move, int price);
    void SendAbilitySkillUpDataTrack(const std::string& note);
    void TrackEntourageEvent(
        const std::string& action, const Ptr<WrestlerItem>& trainer, const Ptr<WrestlerItem>& trainee, bool isEffective, int slot = -1);

    ENUM_IN_CLASS(FlagAction, Unlock = 0, Upgrade, Equip)
    void TrackFlagEvent(const Ptr<FlagData>& flag, const Ptr<FlagSlotData>& slot, FlagAction action); // the slot may be none
    void TrackFlagSlotEvent(const Ptr<FlagSlotData>& slot, FlagAction action);

    void TrackFactionProgression(const std::string& type, const std::string& attributeType); // of the player's faction
    void TrackVipProgression(int level, int points);
    void TrackMomentProgression(
        const std::string& action, const Ptr<MomentPosterItem>& poster, int64_t experience = 0); // that a level-up has brought
    void CheckAndSendMomentPosterReadyToUnlock(const Ptr<CurrencyData>& token, int64_t before, int64_t now);
    void TrackErrorNotification(const std::string& type, const std::string& number, const std::string& header, const std::string& message,
        const List<Ptr<WrestlerItem>>& superstars = {});
    void TrackExceptionEvent(const std::string& condition, const std::string& stack);
    void TrackHardQuitEvent(const std::string& info);
    void TrackFirstStepFTUE(const std::string& step);
    void TrackPlayerResponseEvent(
        const std::string& url, double seconds, bool isHttpError, bool isNetworkError, int status, bool isRetry, const std::string& more);
    void TrackPlayerResponseErrorEvent(
        const std::string& url, double seconds, bool isHttpError, bool isNetworkError, int status, bool isRetry, const std::string& more);
    void TrackAllianceHelpData(const std::string& type, const std::string& superstarId, const std::string& superstarName);
    void TrackUI(const TrackUIData_R49& data, bool sendNow);
    void TrackUserInterface(const std::string& name);
    void TrackTermOfUseToast(bool shown);
    void TrackConnect(const std::string& connection);
    void TrackFacebookConnect(const std::string& id, const std::string& mail);
    void TrackStartingQuantities();
    void TrackStartupBPProcessingEvent(const std::string& detail, int64_t bytes);
    void TrackStartupTimingEvent(
        const std::string& phase, double start, double duration, double total, const std::string& size, const std::string& unfinished);

    // ---- Battles
    void TrackBattleActionEvent(const std::string& action, const std::string& data);
    void TrackBattleNetwork(const std::string& url, double seconds, int status, const std::string& reply);
    void TrackBattleStartEvent(const std::string& battleInfo, const std::string& domain); // the JSON text that the server got
    void AddBattleConsumableUsed(int slot);
    void AddBattlePlayerMovesUsed();
    void OnPlayerUseBossBreaker();
    void OnResurrect();
    void SetBattleStartTimeForBattleDataTrack(); // the entrance is over
    void TrackBattleStartTimeEvent(double seconds, const std::string& battleType);
    void TrackBattlePhaseEvent(const std::string& phase, const std::string& data, double seconds, const std::string& replay);
    void TrackBattleLogicStuckOrNREEvent(
        const std::string& battleType, const std::string& battleId, const std::string& errorType, const std::string& replay);
    void TrackBattleClientExceptionEvent(const std::string& battleType, const std::string& battleId, const std::string& error);
    void TrackBattleConnectSocketErrorEvent(const std::string& error, const std::string& domain);
    void TrackAppStateChangeEvent(const std::string& name, bool value, bool isInBattle);
    void TrackEventFromBattleLogic(const List<std::string>& data); // of the battle server's own reports
    void SendBattleDataTrack(const BattleDataTrack& track);
    // What the player does in a room of the boss lobby. Without a battle its id is empty.
    void TrackFactionBossEvent(
        const std::string& action, const FBRoomData_R53& room, const std::string& previousRoom, const std::string& battleId);
    // The rest is kept for the event at the end of the battle.
    void SetParametersForBattleDataTrack(int opponentTalent);
    void SetFlagParametersForBattleDataTrack(const Ptr<FlagManager>& flags, bool isPlayer); // of the player, or of the foe
    void InitDataTrackForTicketedBattle();
    void SetLoadingTimeParametersForBattleDataTrack();
    void SetBattleEvent(const std::string& key, const Value& value);
    void SetTotalHealing(int healing);
    void SetWinForBattleDataTrack(bool isVictory);
    void SetEndHPParametersForBattleDataTrack(const List<int>& health); // of the player's fighters, in their order
    void SetEndHPParametersOpponentForBattleDataTrack(const List<int>& health);
    void AddCritDodgeToBattleEndAnalytic(const PlayerState& fighter, int index, bool isOpponent); // counted from 1
    void SetBattleDurationForBattleDataTrack();
    void SendDataTrackForTicketedBattle();
    void OnReConnected(int times);
    void OnAutoPlayStateChange(bool isOn);
    void OnSpeedUpValueChange(float speed);
    void SetBoostForSS(int slot, const List<Ptr<MomentPosterBoostItem>>& boosts);

    // ---- Belts and runes
    void TrackingStrapsProgression(const std::string& action, const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& wearer,
        int64_t beltCurrency = 0, int64_t runeCurrency = 0);
    ENUM_IN_CLASS(RuneAction, Earn = 0, LevelUp, Dust)
    void TrackingRuneProgression(const Ptr<RuneItem_R39>& rune, RuneAction action, bool success);

    void TrackPlayerLevelup(int level, int64_t secondsSinceLast);
    void TrackLevelUpEvent(int level, const std::string& itemId, int64_t amount, const Ptr<LKAnalyticsTransaction>& transaction);
    struct Payment {
        bool success = false;
        Ptr<StoreData> package;
        std::string productId, error, paymentId, transactionId;
        bool isLimitedTimeOffer = false;
        std::string specialId; // of a bundle
        Value subscription;    // what the server knows of it
    };
    void TrackPayment(const Payment& payment); // for real money, once it is over
    void TrackCashContractClaim(const std::string& package, int64_t secondsWaiting, int64_t secondsToNext, int bagsClaimed, int bagsInAll);
    // Packages for the game's own money, and for real money.
    void TrackProposal_Gold(const StoreData& package, const ProposalContext& context, ProposalActionType action, int order,
        const std::string& tagline, const std::string& body, const std::string& featuredItem, const std::string& transactionId);
    void TrackProposal_Cash(const StoreData& package, const ProposalContext& context, ProposalActionType action, int order,
        const std::string& tagline, const std::string& body, const std::string& featuredItem, const std::string& transactionId);
    // Seconds: how long the offer runs in all, and from now on.
    void TrackProposal_Offer(const OffersData& offer, const ProposalContext& context, ProposalActionType action, int order,
        const std::string& tagline, const std::string& body, int64_t whole, int64_t left, const std::string& transactionId = {});
    void TrackPlayerRecycleItems(const std::string& recycledId, const std::string& earnedId, int64_t quantity, int64_t balance);
    void TrackPlayerEarnAfterRecycle(const std::string& recycledId, const std::string& earnedId, int64_t quantity, int64_t balance);
    void TrackWrestlerRecruitGameTransaction(const std::string& rowId, const std::string& name, int64_t quantity,
        const Ptr<LKAnalyticsTransaction>& transaction, const Value& extra);
    static Ptr<LKAnalyticsTransaction> SetBasicInfoForGachaGameTransaction(const Ptr<GachaEventStatus>& event, int64_t pulls);
    void TrackGacha(const Ptr<GachaEventStatus>& event, const RewardEntry& reward, int64_t pulls, bool useToken,
        const Ptr<LKAnalyticsTransaction>& transaction, bool isGuaranteed);
    void TrackGrabBagOpenItem(const GrabBagOpenData& item, const RewardEntry& reward, const Ptr<LKAnalyticsTransaction>& transaction);
    void SendFreeBagTrackLog(const std::string& bagId, const std::string& action, const std::string& step);
    void SendLeagueObjectiveComplete(
        const std::string& objective, int64_t before, int64_t now, int64_t required, bool claimed, bool allClaimed, int league);
    void SetProperty(const std::string& name, const std::string& value);
    void ClearDevicePropertiesForUser();
    void SetPaymentFunnelCategory(PaymentFunnelCategory category); // where the way to a purchase began
    void TriggerInterstitialForLeanPlum(const std::string& trigger, const std::string& name, const std::string& value);
    void TrackRBEActiveEvents(const std::string& current, const std::string& last);
    void ClearBattleItemTrackingDict();

    std::string location;
};
