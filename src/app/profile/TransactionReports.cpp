// Each movement of one item or currency, told twice: as it happened, and by what it means.
#include "app/profile/PlayerReports.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "battle/BattleRecord.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "events/league/PlayerLeagueData.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "gacha/GachaEventDataManager.h"
#include "items/flags/FlagData.h"
#include "items/flags/FlagManager.h"
#include "sdk/AnalyticsPackage.h"
#include "superstars/model/ShardConversionCacheData.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"

namespace LKAnalyticsManager {

// Empty for what is no text.
static std::string TextIn(const Value& fields, std::string_view key)
{
    const Value* text = fields.IsMap() ? fields.Find(key) : nullptr;
    return text && text->IsText() ? text->Text() : "";
}

// ---- What it means

namespace {

// Of one movement, while it is looked at from all sides.
struct Classification {
    GTI gti;
    std::string event, referenceName;
};

// In which contest, tourney or boss event.
std::string FindEvent(const LKAnalyticsTransaction& why)
{
    const auto isOne = [&](std::initializer_list<std::string_view> descriptions) {
        return std::ranges::any_of(descriptions, [&](std::string_view one) { return EqualIgnoringCase(one, why.mTransactionDescription); });
    };
    const std::string &type = why.mTransactionType, context = TextIn(why.extra_info, "context");
    const bool isOfContest = (type == "duplicate_poster" && isOne({"event reward", "milestone reward", "rbe_free_ss", "rbe_milestone"})) ||
                             (type == "rewards" && isOne({"rbe_free_ss", "rbe_milestone"}));
    std::string event = isOfContest || (type == "battle" && why.mTransactionDescription == "PvP") ? context : "";
    if (why.gti->transactionSubtype == "battle_end_reward" && PlayerInfoScript::State().IsFactionBoss && BossEventManager::HasInstance())
        if (const Ptr<BossEventData>& boss = BossEventManager::Instance()->currentBossEvent) event = boss->ID;
    return event.empty() ? TextIn(why.extra_info, "tournament_id") : event;
}

std::string GetParamGtiReferenceIdForPerkProgression(const std::string& flagId)
{
    int level = FlagManager::currentUpgradeFlagToLevel;
    if (level <= 1) {
        const Ptr<FlagManager>& flags = PlayerInfoScript::Resources().playerFlagManager;
        const Ptr<UserFlagData> own = flags ? flags->GetUserFlag(flagId) : nullptr;
        level = own && own->flagData ? own->flagData->level : 1;
    }
    const Ptr<FlagData> row = FlagDataManager::Instance().GetFlag(flagId, level);
    return row ? row->GetFlagIdForTracking() : flagId;
}

// The superstar that has got shards earns them, those that gave some spend them.
void FollowShards(Classification& now, const std::string& itemId, const LKAnalyticsTransaction& why)
{
    now.gti.referenceId.clear();
    const Ptr<ShardConversionCacheData>& cache = PlayerInfoScript::State().shardConversionCacheData;
    if (!cache || itemId.find("Shard_") == itemId.npos) return;
    if (now.gti.transactionId.empty()) now.gti.transactionId = why.mTransactionID;
    const auto isOf = [&](const Ptr<WrestlerItem>& superstar) {
        const Ptr<SSGroupData> group = superstar && superstar->Form ? superstar->Form->SSGroup() : nullptr;
        return group && ShardDataManager::GetLongKey(group->ShardID()) == itemId;
    };
    if (isOf(cache->wrestler)) now.gti.transactionType = "earn";
    for (const auto& [giver, amount] : cache->converted) {
        if (!isOf(giver)) continue;
        now.gti.transactionType = "spend";
        if (cache->wrestler && cache->wrestler->Form->SSGroup()) now.referenceName = cache->wrestler->Form->SSGroup()->Name();
        return;
    }
}

Classification Classify(const std::string& itemId, double quantity, const Value& fields, const LKAnalyticsTransaction& why)
{
    Classification now{*why.gti, FindEvent(why), ""};
    GTI& gti = now.gti;
    if (why.mTransactionType == "battle" && !BattleRecord::ChallengeOfReturning().empty()) {
        gti.referenceType = "battle";
        gti.referenceSubtype = "reactivation_flow";
    } else if (why.mTransactionType == "offer_pop_up") {
        gti.referenceType = "home";
        gti.referenceSubtype = "offer_pop_up";
        gti.transactionType = "buy";
    }
    gti.referenceId = gti.referenceSubtype == "perk" ? GetParamGtiReferenceIdForPerkProgression(gti.referenceId) : "";
    if (gti.transactionSubtype == "excess_token_conversion") gti.transactionType = ToInt(quantity) < 1 ? "spend" : "earn";
    if (gti.transactionSubtype == GTI::TRANSACTION_SUB_TYPE_SHARD_CONVERSION) FollowShards(now, itemId, why);

    const std::string type = TextIn(fields, "trans_type");
    if (now.event.empty() && type == "rbe") now.event = TextIn(fields, "context");
    gti.Reclassify(type, TextIn(fields, "trans_desc"), why.mTransactionID);
    return now;
}

// In which battle.
std::string FindPlay(const Value& fields, const LKAnalyticsTransaction& why)
{
    const std::string type = TextIn(fields, "trans_type");
    if (type == "buy" && why.gti->transactionSubtype == "continue_battle") return TextIn(fields, "context");
    if (type != "battle") return TextIn(fields, "battle_id");
    const std::string id = TextIn(why.extra_info, "battle_id");
    return id.empty() ? BattleRecord::Current().Text("battle_id") : id;
}

} // namespace

void TrackGameTransactionGti(
    const std::string& itemId, const std::string& itemName, double quantity, double balance, const Value& fields, Why why)
{
    GameTransactionEvent event;
    event.itemName = itemName;
    event.itemId = itemId;
    event.itemQuantity = ToInt(quantity);
    event.itemBalance = ToInt(balance);
    for (std::optional<std::string>* empty :
        {&event.itemInstanceId, &event.itemRarity, &event.referenceSubtype, &event.referenceSubtype2, &event.referenceSubtype3,
            &event.referenceId, &event.referenceName, &event.referenceMemo, &event.referencePlayId, &event.transactionSubtype2,
            &event.transactionPromoId, &event.referenceGlobalEventId, &event.referenceEventId, &event.allianceId})
        *empty = "";
    if (!why || !why->gti) {
        event.transactionId = why ? why->mTransactionID : "";
        return AnalyticsPackage::Events().TrackGameTransaction(event);
    }
    const Classification found = Classify(itemId, quantity, fields, *why);
    const std::string type = TextIn(fields, "trans_type"), context = TextIn(fields, "context");
    event.referenceType = found.gti.referenceType;
    event.referenceSubtype = found.gti.referenceSubtype;
    event.referenceSubtype2 = context;
    event.referenceSubtype3 = TextIn(fields, "reference_id");
    event.referenceId = found.gti.referenceId;
    event.referenceName = found.referenceName;
    event.referenceMemo = type + " / " + TextIn(fields, "trans_desc");
    event.referencePlayId = FindPlay(fields, *why);
    event.transactionId = found.gti.transactionId;
    event.transactionType = found.gti.transactionType;
    event.transactionSubtype = found.gti.transactionSubtype;
    if (type == "offer_pop_up" || type == "iap") event.transactionPromoId = context;
    event.referenceEventId = found.event;
    AnalyticsPackage::Events().TrackGameTransaction(event);
}

// ---- How it happened

namespace {

void Merge(const Value& fields, const Value& extra)
{
    if (!extra.IsMap()) return;
    for (const auto& [key, value] : extra.Map())
        if (!fields.Contains(key)) fields.Set(key, value);
}

std::string Localized(std::string_view text)
{
    return text.starts_with("!!") || text.starts_with("$$") ? ZQXLocalization::Get(text) : std::string(text);
}

// Bags won in battle come as tokens of two gachas. Those that come without a reason are only counted anew.
constexpr std::string_view kBattleTokens[][2] = {
    {"DailyGachaToken", "VictoryBagSmallR21Token"}, {"VictoryGachaToken", "VictoryBagMediumR21Token"}};

bool IsOnlyCounted(const LKAnalyticsTransaction& why, std::string_view itemId)
{
    if (why.mTransactionType != "unknown" && why.mTransactionDescription != "unknown") return false;
    return std::ranges::any_of(kBattleTokens, [&](const auto& pair) { return itemId == pair[0] || itemId == pair[1]; });
}

std::string_view NameInReports(const LKAnalyticsTransaction& why, std::string_view itemId)
{
    if (why.mTransactionType == "battle")
        for (const auto& [token, bag] : kBattleTokens)
            if (itemId == token) return bag;
    return itemId;
}

// The popup that has led the player to the offer.
void AddTriggerPoint(const Value& fields, const std::string& context)
{
    const GameStateData& state = PlayerInfoScript::State();
    const std::string* screen = state.TrackScreenTriggerPoint.Find(context);
    if (!screen) return;
    fields.Set("reference_id", *screen);
    fields.Set("reference_subtype", *screen);
    fields.Set("transaction_subtype", state.TriggerPointId);
    fields.Set("trans_desc", state.TriggerPointId);
}

void AddDailyClaim(const Value& fields)
{
    const GameStateData& state = PlayerInfoScript::State();
    PlayerLeagueManager& league = PlayerInfoScript::League();
    const Ptr<PlayerLeagueData>& row = league.currentPlayerLeague->Form;
    const bool isFullStreak = state.streak_days >= MiscParams::Instance().DailyStreakMaxDay;
    fields.Set("reference_id", Json::Write(ValueMap{{"streak", state.streak_days},
                                   {"multiplier", state.chance_multiplier + (row && isFullStreak ? row->DailyStreakMultiplier : 0)},
                                   {"league", league.CurrentLeagueLevel()}, {"claim_order", state.order}}));
}

void AddGacha(const Value& fields, const LKAnalyticsTransaction& why)
{
    const Ptr<GachaEventData> event = GachaEventDataManager::Instance().GetData(TextIn(why.extra_info, "context"));
    if (!event) return;
    fields.Set("reference_id",
        Json::Write(ValueMap{{"gacha_name", event->Name}, {"gacha_type", why.mTransactionDescription},
            {"is_guaranteed_pull", event->isGuaranteedGachaEvent()}, {"pack_size", TFUtils::LoadInt(why.extra_info, "gacha_pack", 0)}}));
}

void AddReturning(const Value& fields, const LKAnalyticsTransaction& why)
{
    const Ref<SpindleSessionManager>& session = SpindleSessionManager::Instance();
    const std::string offer = session && session->SCSUserAttributes ? session->SCSUserAttributes->ReactivationOfferID : "";
    if (!offer.empty() && TextIn(fields, "context") == offer) {
        fields.Set("trans_desc", "reactivation_offer");
        fields.Set("trans_type", "iap");
    }
    const std::string challenge = why.mTransactionType == "battle" ? BattleRecord::ChallengeOfReturning() : "";
    if (challenge.empty()) return;
    fields.Set("trans_desc", "reactivation_flow");
    fields.Set("context", challenge);
}

// What the game knows beside the change itself.
void AddCircumstances(const Value& fields, double quantity, const LKAnalyticsTransaction& why)
{
    const std::string &type = why.mTransactionType, &description = why.mTransactionDescription;
    if ((type == "battle" || type == "duplicate_poster") && description == "PvE" && PlayerInfoScript::State().IsFightCard) {
        fields.Set("trans_desc", "fight_card");
        fields.Set("context", "fight_card_node_completed");
    }
    const std::string context = TextIn(fields, "context");
    if (type == "use" && description == "Health" && !context.empty()) fields.Set("context", ShardDataManager::GetLongKey(context));
    AddTriggerPoint(fields, context);
    if (type == "daily_claim_button") AddDailyClaim(fields);
    if (type == "gacha" && quantity > 0) AddGacha(fields, why);
    AddReturning(fields, why);
}

// The server's clock may be ahead by a moment.
double SecondsSince(const LKAnalyticsTransaction& why)
{
    return std::max(0.0, double(TFUtils::EpochTimeUint()) - double(why.mTransactionStartTime));
}

void Send(const Value& fields, const std::string& itemId, const std::string& itemName, double quantity, double balance, Why why)
{
    ReportMap("sys.game_transaction", fields);
    TrackGameTransactionGti(itemId, itemName, quantity, balance, fields, why);
}

} // namespace

void TrackGameTransaction(std::string_view itemId, std::string_view itemName, double quantity, double balance, Why given,
    const Value& extra, std::optional<double> value)
{
    Guarded("sys.game_transaction", [&] {
        const Ptr<LKAnalyticsTransaction> why = given ? given : New<LKAnalyticsTransaction>();
        if (why->ignoreGameTransactions || IsOnlyCounted(*why, itemId)) return;
        const std::string id = ShardDataManager::GetLongKey(NameInReports(*why, itemId));
        const std::string name = ShardDataManager::GetLongKey(Localized(itemName));
        if (why->mTransactionType == "battle") BattleRecord::Current().rewards.Set(id, ValueList{name, quantity});

        const Value fields = ValueMap{{"trans_type", why->mTransactionType}, {"trans_desc", why->mTransactionDescription}, {"item_id", id},
            {"item_name", name}, {"quantity", quantity}};
        if (id == "HealthPack") fields.Set("healthpacks", quantity);
        fields.Set("time", SecondsSince(*why));
        fields.Set("item_balance", balance);
        if (value) fields.Set("item_ev", *value);
        fields.Set("transaction_id", why->mTransactionID);
        fields.Set("tickets", PlayerInfoScript::Resources().FightCardGenericCurrency());
        if (TutorialController::IsInFirstSteps()) {
            fields.Set("context", "tutorial");
            if (why->extra_info.IsMap()) why->extra_info.Map().Remove("context");
        }
        Merge(fields, why->extra_info);
        Merge(fields, extra);
        AddCircumstances(fields, quantity, *why);
        Send(fields, id, name, quantity, balance, why);
    });
}

// ---- With fewer fields

namespace {

bool IsTold(Why why) { return why && !why->ignoreGameTransactions; }

// The fields that follow the type and description, and what the second event gets beside them.
void SendShort(
    const std::string& itemId, double quantity, double balance, Why why, std::initializer_list<ReportField> more, const Value& extra = {})
{
    const Value fields = ValueMap{{"trans_type", why->mTransactionType}, {"trans_desc", why->mTransactionDescription}};
    for (const auto& [key, value, isSent] : more)
        if (isSent) fields.Set(key, value);
    Merge(fields, extra);
    Send(fields, itemId, "", quantity, balance, why);
}

} // namespace

void TrackItemTransaction(std::string_view itemId, int amount, int64_t balance, const std::string& context, Why why)
{
    Guarded("sys.game_transaction", [&] {
        if (!IsTold(why)) return;
        const std::string id = ShardDataManager::GetLongKey(itemId);
        SendShort(id, amount, double(balance), why,
            {{"item_id", id}, {"context", context}, {"transaction_id", why->mTransactionID}, {"quantity", amount},
                {"item_balance", balance}, {"healthpacks", amount, id == "HealthPack"}});
    });
}

void TrackLevelUpEvent(int level, std::string_view itemId, int amount, Why why)
{
    Guarded("sys.game_transaction", [&] {
        if (!IsTold(why)) return;
        const std::string id = ShardDataManager::GetLongKey(itemId);
        SendShort(id, amount, 0, why,
            {{"context", level}, {"item_id", id}, {"quantity", amount}, {"transaction_id", why->mTransactionID},
                {"healthpacks", amount, id == "HealthPack"}},
            why->extra_info);
    });
}

void TrackOffersTransaction(std::string_view itemId, Why why, int amount, int balance, const std::string& offerId)
{
    Guarded("sys.game_transaction", [&] {
        if (!IsTold(why)) return;
        SendShort(std::string(itemId), 0, 0, why,
            {{"item_id", itemId}, {"time", SecondsSince(*why)}, {"transaction_id", why->mTransactionID}, {"quantity", amount},
                {"context", offerId}, {"item_balance", balance}, {"healthpacks", amount, itemId == "HealthPack"}},
            why->extra_info);
    });
}

void TrackFactionItemTransaction(std::string_view itemId, Why why)
{
    Guarded("sys.game_transaction", [&] {
        if (!IsTold(why)) return;
        const std::string id = ShardDataManager::GetLongKey(itemId);
        SendShort(id, 0, 0, why, {{"item_id", id}, {"time", SecondsSince(*why)}, {"transaction_id", why->mTransactionID}}, why->extra_info);
    });
}

void TrackFactionCurrencyTransaction(std::string_view currencyId, int amount, int balance, Why why)
{
    Guarded("sys.game_transaction", [&] {
        if (!IsTold(why)) return;
        const std::string id = ShardDataManager::GetLongKey(currencyId);
        SendShort(id, amount, balance, why,
            {{"item_id", id}, {"time", SecondsSince(*why)}, {"transaction_id", why->mTransactionID}, {"quantity", amount},
                {"item_balance", balance}, {"healthpacks", amount, id == "HealthPack"}},
            why->extra_info);
    });
}

// `context`: what was given for it, or earned by it.
static void TellOfRecycling(const char* what, std::string_view itemId, std::string_view context, int quantity, int balance)
{
    Guarded("sys.game_transaction", [&] {
        const Ptr<LKAnalyticsTransaction> why = LKAnalyticsTransaction::Make("recycle", what);
        const std::string id = ShardDataManager::GetLongKey(itemId);
        SendShort(id, quantity, balance, why,
            {{"context", ShardDataManager::GetLongKey(context)}, {"item_id", id}, {"quantity", quantity}, {"item_balance", balance},
                {"transaction_id", why->mTransactionID}});
    });
}

void TrackPlayerRecycleItems(std::string_view recycledId, std::string_view earnedId, int quantity, int balance)
{
    TellOfRecycling("Spend", recycledId, earnedId, quantity, balance);
}
void TrackPlayerEarnAfterRecycle(std::string_view recycledId, std::string_view earnedId, int quantity, int balance)
{
    TellOfRecycling("Buy", earnedId, recycledId, quantity, balance);
}

} // namespace LKAnalyticsManager
