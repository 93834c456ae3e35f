#include "gacha/LootReports.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "core/ZQXLocalization.h"
#include "gacha/GachaEventData.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagMessages.h"
#include "items/RewardEntry.h"
#include "superstars/model/BadgeItem.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/rows/BadgeData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"

// ---- Pulls

namespace {
constexpr struct {
    std::string_view event;
    const char *description, *type; // of the price, and of what was pulled
} kGachas[] = {
    {"PremiumGacha", "Premium", "Premium"},
    {"QuestGacha", "Quest", "Quest"},
    {"VictoryGacha", "Victory", "Victory"},
    {"DailyGacha", "Daily", "Alliance"},
    {"PVPGacha", "PvP", "PvP"},
    {"", "", ""},
};
constexpr char kLimitedTime[] = "Limited Time";
}

static const auto& KindOf(const GachaEventStatus& event)
{
    const auto* found = std::ranges::find_if(kGachas, [&](const auto& row) { return row.event == event.Event->ID || row.event.empty(); });
    return *found;
}

Ptr<LKAnalyticsTransaction> LKAnalyticsManager::SetBasicInfoForGachaGameTransaction(const Ptr<GachaEventStatus>& event, int64_t pulls)
{
    return LKAnalyticsTransaction::Make("gacha", event->LimitedTimeGacha ? kLimitedTime : KindOf(*event).description,
        ValueMap{{"gacha_pack", int(pulls)}, {"gacha_pack_name", event->Event->Name}, {"context", event->Event->ID}});
}

static int RarityOf(const InventoryItem& item)
{
    switch (item.ItemType) {
    case InventoryItemType::Token: return item.Token->Rarity;
    case InventoryItemType::Poster: return item.Poster->Rarity();
    case InventoryItemType::Badge: return item.Badge->Form ? item.Badge->Form->Rarity : 0;
    default: return 0;
    }
}

void LKAnalyticsManager::TrackGacha(const Ptr<GachaEventStatus>& event, const RewardEntry& reward, int64_t pulls, bool useToken,
    const Ptr<LKAnalyticsTransaction>& transaction, bool isGuaranteed)
{
    Report("gacha_open", [&]() -> ReportFields {
        const Ptr<InventoryItem>& item = reward.ItemRewarded;
        std::string id = ShardDataManager::GetLongKey(item ? item->GetItemID() : reward.itemID);
        std::string name = ShardDataManager::GetLongKey(item ? item->GetItemName() : "");
        int amount = reward.Amount;
        // A second poster of a superstar brings its shards.
        if (item && item->ItemType == InventoryItemType::Poster && item->PosterUsage == PosterUsageType::TP && reward.GetRecruit()) {
            const Ptr<SSGroupData>& group = reward.GetRecruit()->SSGroup();
            id = group ? ShardDataManager::GetLongKey(group->ShardID()) : "";
            name = ZQXLocalization::Get("!!R29_SUPERSTAR_SHARDS");
            amount = item->Poster->TrainingPoint();
        }
        const std::string type = event->LimitedTimeGacha ? kLimitedTime : KindOf(*event).type;
        return {{"gacha_name", event->Event->ID}, {"gacha_type", type, !type.empty()},
            {"transaction_id", transaction ? transaction->mTransactionID : ""}, {"open_context", useToken ? "reward" : "currency"},
            {"pack_size", pulls}, {"item_id", id}, {"item_name", name}, {"item_quantity", amount},
            {"item_rarity", item ? RarityOf(*item) : 0}, {"is_guaranteed_pull", isGuaranteed},
            {"is_guaranteed_reward", reward.IsGuaranteedReward}};
    });
}

// ---- Bags

void LKAnalyticsManager::TrackGrabBagOpenItem(
    const GrabBagOpenData& item, const RewardEntry& reward, const Ptr<LKAnalyticsTransaction>& transaction)
{
    const Ptr<GrabBagData> bag = GrabBagDataManager::Instance().GetData(item.bagID);
    const std::string name = bag ? bag->DisplayName : "";
    TrackGameTransaction(item.bagID, name.empty() ? item.bagID : name, -1, 0, transaction, GenderOf(reward.GetRecruit()));
}

void LKAnalyticsManager::SendFreeBagTrackLog(const std::string& bagId, const std::string& step, const std::string& param)
{
    Report("open_free_bag", [&] {
        const bool isKnown = PlayerInfoScript::HasInstance() && PlayerInfoScript::Instance()->SaveData;
        return ReportFields{
            {"bag_id", bagId}, {"step", step}, {"param", param}, {"user_id", isKnown ? PlayerInfoScript::Player().ID : "newUser"}};
    });
}
