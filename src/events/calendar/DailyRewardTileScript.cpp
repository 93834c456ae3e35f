#include "events/calendar/DailyRewardTileScript.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "events/calendar/DailyRewardData.h"
#include "items/AsReceived.h"
#include "items/InventoryItem.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(DailyRewardTileScript) { FIELDS(mTextDay, mTextTitle, mTextDescription, mDefaultItem, mTodayItem, mKeyItem, mNodeRoot) }

// Of a currency how much it is. Superstars and their shards say enough themselves.
static std::string Describe(const RewardEntry& reward)
{
    switch (reward.GetItemType()) {
    case InventoryItemType::Poster:
    case InventoryItemType::Shard: return "";
    case InventoryItemType::Currency: return "+ " + Grouped(reward.Amount);
    default: return ZQXLocalization::Get(reward.ItemRewarded->GetItemDescription());
    }
}

// Of several rewards the last one is shown.
void DailyRewardTileScript::Populate(const DailyRewardData& day, bool isToday)
{
    int number = 0;
    if (!TryParseNumber(day.ID, number)) number = 0;
    Write(mTextDay, ZQXLocalization::Fill("!!LOGIN_DAY", number + 1));
    const bool isFeatured = day.DailyRewardEntries.Any([](const DailyRewardEntry& entry) { return entry.Featured; });
    Switch(mTodayItem, isToday);
    Switch(mKeyItem, !isToday && isFeatured);
    Switch(mDefaultItem, !isToday && !isFeatured);
    Empty(mNodeRoot);
    for (const DailyRewardEntry& entry : day.DailyRewardEntries) {
        if (!entry.reward || !entry.reward->ItemRewarded) continue;
        Empty(mNodeRoot);
        Write(mTextTitle, entry.reward->GetItemName());
        const Ptr<RewardEntry> reward = AsReceived(entry.reward);
        Write(mTextDescription, Describe(*reward));
        ItemManager::Instance()->PopulateItemPanel(mNodeRoot, reward, {.currencyMode = CurrencyTileScript::TileMode::WithoutAmount});
    }
}
