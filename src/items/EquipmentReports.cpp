#include "items/EquipmentReports.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "battle/BattleRecord.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/Enums.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "items/CurrencyData.h"
#include "items/flags/FlagData.h"
#include "items/posters/MomentPosterBoostItem.h"
#include "items/posters/MomentPosterItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/ToastController.h"

void LKAnalyticsManager::SetBoostForSS(int slot, const List<Ptr<MomentPosterBoostItem>>& boosts)
{
    ValueList entries;
    for (const Ptr<MomentPosterBoostItem>& boost : boosts)
        if (boost) entries.push_back(ValueMap{{"id", boost->ID}, {"type", boost->BuffTypeAnalytic}});
    BattleRecord::Current().momentBoosts[slot == 0 ? 0 : 1] = entries.empty() ? Value() : Value(Json::Write(entries));
}

// ---- Flags

void LKAnalyticsManager::TrackFlagEvent(const Ptr<FlagData>& flag, const Ptr<FlagSlotData>& slot, FlagAction action)
{
    if (!flag) return;
    Report("perk", {{"perk_id", flag->GetFlagIdForTracking()}, {"perk_name", ZQXLocalization::Get(flag->name)}, {"perk_level", flag->level},
                       {"type_id", NameOf(flag->durationType)}, {"game_mode_id", NameOf(flag->effectType)},
                       {"slot_id", slot ? slot->ID : "", bool(slot)},
                       {"slot_name", slot ? ZQXLocalization::Get(slot->name) : "", bool(slot)}, {"action", NameOf(action)}});
}
void LKAnalyticsManager::TrackFlagSlotEvent(const Ptr<FlagSlotData>& slot, FlagAction action)
{
    if (!slot) return;
    Report("perk", {{"game_mode_id", NameOf(slot->effectType)}, {"slot_id", slot->ID}, {"slot_name", slot->name},
                       {"type_id", NameOf(slot->durationType)}, {"action", NameOf(action)}});
}

static const char* DescribePrice(LKAnalyticsManager::FlagAction action, bool isFlag)
{
    using Action = LKAnalyticsManager::FlagAction;
    if (action == Action::Upgrade) return "Action_Perk_Upgrade";
    if (action != Action::Unlock) return "";
    return isFlag ? "Action_Perk_Unlock" : "Action_Slot_Unlock";
}
void LKAnalyticsManager::TrackFlagSystemCurrencyTransaction(
    const CurrencyData& currency, const Ptr<FlagData>& flag, const Ptr<FlagSlotData>& slot, int change, int64_t total, FlagAction action)
{
    const std::string context = flag ? flag->ID : slot ? ZQXLocalization::Get(slot->name) : "";
    TrackGameTransaction(currency.ID, currency.CurrencyNameUnlocalized(), change, double(total),
        LKAnalyticsTransaction::Make("progression", DescribePrice(action, bool(flag)), ValueMap{{"context", context}}));
}
void LKAnalyticsManager::TrackFlagCurrency(const CurrencyData& currency, int64_t balance)
{
    Report("perk_currency", {{"perk_currency_id", currency.ID}, {"perk_currency_name", currency.CurrencyName()},
                                {"perk_currency_balance", ToInt(double(balance))}});
}

// ---- Moment posters

static int64_t GetExpPoster(const MomentPosterItem& poster)
{
    int64_t sum = poster.Exp;
    for (int level = 1; level <= poster.Level; ++level)
        if (const auto row = MomentPosterLevelDataManager::Instance().GetDataByTierAndLevel(poster.PosterData->PosterTier, level))
            sum += row->ExpRequirement;
    return sum;
}

static Value GetCharactersBeLongToMomentPoster(const MomentPosterItem& poster)
{
    ValueList characters;
    for (const std::string& group : poster.WrestlerIDs())
        if (const Ptr<WrestlerItem> one = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(group))
            characters.push_back(ValueMap{{"id", WrestlerMappingSTLDataManager::Instance().GetLongKey(one->Form->ID)},
                {"name", one->Form->Name()}, {"shards", one->GetAmountOfShard()}});
    return characters;
}

static Value GetBoostBeLongToMomentPoster(const MomentPosterItem& poster)
{
    ValueList boosts;
    for (const Ptr<MomentPosterBoostItem>& boost : poster.BoostItem()) {
        if (!boost) continue;
        const bool isPercent = boost->buffData && boost->buffData->ParamType == BuffParamType::Percent;
        const int value = ToInt(RoundHalfEven(boost->CalculateBoostLevel(poster.Level)));
        boosts.push_back(
            ValueMap{{"id", boost->ID}, {"type", boost->BuffTypeAnalytic}, {"value", std::to_string(value) + (isPercent ? "%" : "")}});
    }
    return boosts;
}

void LKAnalyticsManager::TrackMomentProgression(const std::string& action, const Ptr<MomentPosterItem>& poster, int64_t experience)
{
    Report("moment_poster_progression", [&] {
        const bool isLevelUp = action == "level_up";
        const int64_t sum = GetExpPoster(*poster);
        return ReportFields{{"poster_id", poster->ID}, {"progression_type", action}, {"star_rarity", poster->Rarity},
            {"tier", poster->PosterData->PosterTier}, {"level_start", isLevelUp ? poster->previousLevel : poster->Level},
            {"level_end", poster->Level}, {"xp_start", double(isLevelUp ? experience : sum)}, {"xp_end", sum},
            {"characters", Json::Write(GetCharactersBeLongToMomentPoster(*poster))},
            {"boosts", Json::Write(GetBoostBeLongToMomentPoster(*poster))}, {"transaction_id", Random::Guid()}};
    });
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
