#include "analytics/LKAnalyticsTransaction.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"

#include <set>

static constexpr std::string_view kTypes[] = {"iap", "gacha", "battle", "rewards", "progression", "sell", "badge", "use", "buy", "alliance",
    "debug", "regen", "admin", "rbe", "trainers", "recycle", "entourage", "faction_boss_reward"};
static constexpr std::string_view kDescriptions[] = {"Buy", "PvP", "Premium", "Alliance", "Quest", "Limited Time", "PvE", "PvP Tournament",
    "Limited Time Quest", "Retention", "PvP Battle", "Superstar Level Up", "Superstar Evolve", "Superstar Rarity Conversion",
    "Superstar Recruit", "Superstar Fuse", "Ability Skill Up", "Badge Upgrade", "Superstars", "Posters", "Badge", "add", "remove",
    "Battle Boosts", "Progression Boosts", "Health", "Soft Currency", "Roster Slots", "Poster Slots", "Health Refill", "Injury Revive",
    "Attack Boosts", "Create", "Health Request", "Debug", "Daily", "Superstar Awakening", "Continue", "Incent Ad", "Incent Offer", "mail",
    "pvp_leaderboard", "PvP Opponent Refresh", "Victory", "Grab Bag", "Mission", "fight_card", "consumable", "tutorial", "contract",
    "Admin", "faction_token", "rbe_leaderboard", "rbe_milestone", "milestone reward", "event reward", "contract_break",
    "Action_Slot_Unlock", "Action_Perk_Unlock", "Action_Perk_Upgrade", "premium_fight_card", "subscription_renewal", "subscription_signup",
    "autoclear_lootbox", "vip_promo_prize", "fight_card_node_completed", "faction_invasion_result", "Versus Shop", "character_revived",
    "faction_boss", "milestone_completed", "end_of_event"};

void LKAnalyticsTransaction::ValidateTypeAndDescription(const std::string& type, const std::string& description)
{
    static std::set<std::string> s_told;
    const auto check = [](const auto& known, const std::string& name, const char* what) {
        if (std::ranges::find(known, name) == std::end(known) && s_told.insert(what + name).second)
            LogInfo(std::string("[ANALYTICS] GameTransaction ") + what + " Type NOT Allowed. [" + name + "]");
    };
    check(kTypes, type, "Transaction");
    check(kDescriptions, description, "Description");
}

// ---- Making

Ptr<LKAnalyticsTransaction> LKAnalyticsTransaction::IGNORE()
{
    static const Ptr<LKAnalyticsTransaction> ignored = [] {
        auto made = New<LKAnalyticsTransaction>();
        made->ignoreGameTransactions = true;
        return made;
    }();
    return ignored;
}

Ptr<LKAnalyticsTransaction> LKAnalyticsTransaction::Make(const std::string& type, const std::string& description, const Value& extra)
{
    ValidateTypeAndDescription(type, description);
    auto made = New<LKAnalyticsTransaction>();
    made->mTransactionID = Random::Guid();
    made->mTransactionStartTime = TFUtils::EpochTimeUint();
    made->mTransactionType = type;
    made->mTransactionDescription = description;
    made->extra_info = extra.IsMap() ? extra : Value(ValueMap());
    made->gti.emplace(type, description, made->mTransactionID);
    return made;
}

// The reply keeps its own: texts are put in place of their keys here, and what belongs to the classification is taken out.
static Value ReadExtra(const Value& given, List<GTI>& kinds)
{
    ValueMap extra;
    for (const auto& [key, value] : given.Map()) {
        const bool isKey = value.IsText() && (value.Text().starts_with("!!") || value.Text().starts_with("$$"));
        if (key != "gti" || !value.IsList()) extra.Set(key, isKey ? Value(ZQXLocalization::Get(value.Text())) : value);
        else
            for (const Value& kind : value.List())
                if (kind.IsMap()) kinds.Add(GTI(kind));
    }
    return extra;
}

Ptr<LKAnalyticsTransaction> LKAnalyticsTransaction::Read(const Value& record)
{
    List<GTI> kinds;
    const Value* extra = record.Find("extra");
    const auto made = Make(TFUtils::LoadString(record, "type", "unknown"), TFUtils::LoadString(record, "desc", "unknown"),
        extra && extra->IsMap() ? ReadExtra(*extra, kinds) : Value());
    made->extraGTI = std::move(kinds);
    if (const std::string id = TFUtils::LoadString(record, "id", ""); !id.empty()) made->mTransactionID = id;
    made->mTransactionStartTime = TFUtils::LoadUint(record, "time", made->mTransactionStartTime);
    if (const Value* kind = record.Find("gti"); kind && kind->IsMap()) made->gti.emplace(*kind);
    return made;
}

Ptr<LKAnalyticsTransaction> LKAnalyticsTransaction::FromServer(const Value& record)
{
    Ptr<LKAnalyticsTransaction> made = New<LKAnalyticsTransaction>();
    Guarded("the reason of a change", [&] { // whose amounts count whatever it says
        if (record.IsMap()) made = TFUtils::LoadBool(record, "ignore", false) ? IGNORE() : Read(record);
    });
    return made;
}

// ---- Shards of one superstar that became another's

const GTI* LKAnalyticsTransaction::GetShardConversionGTI() const
{
    const auto found = std::ranges::find(extraGTI, GTI::TRANSACTION_SUB_TYPE_SHARD_CONVERSION, &GTI::transactionSubtype);
    return found == extraGTI.end() ? nullptr : &*found;
}
void LKAnalyticsTransaction::NameAsShardConversion()
{
    if (gti && !gti->transactionSubtype.empty()) gti->transactionSubtype = GTI::TRANSACTION_SUB_TYPE_SHARD_CONVERSION;
}
Ptr<LKAnalyticsTransaction> LKAnalyticsTransaction::ForShardConversion() const
{
    auto made = New<LKAnalyticsTransaction>(*this);
    if (const GTI* conversion = GetShardConversionGTI()) made->gti = *conversion;
    return made;
}
