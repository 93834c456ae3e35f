#include "events/calendar/DailyRewardTileScript.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "events/calendar/DailyRewardData.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(DailyRewardTileScript) { FIELDS(mTextDay, mTextTitle, mDefaultItem, mTodayItem, mKeyItem, mNodeRoot) }

// Of several rewards the last one is shown.
void DailyRewardTileScript::Populate(const DailyRewardData& day, bool isToday)
{
    int number = 0;
    if (!TryParseNumber(day.ID, number)) number = 0;
    Write(mTextDay, ZQXLocalization::Fill("!!LOGIN_DAY", number + 1));
    const bool isFeatured = day.DailyRewardEntries.Any([](const DailyRewardData::Entry& entry) { return entry.Featured; });
    Switch(mTodayItem, isToday);
    Switch(mKeyItem, !isToday && isFeatured);
    Switch(mDefaultItem, !isToday && !isFeatured);
    Empty(mNodeRoot);
    for (const DailyRewardData::Entry& entry : day.DailyRewardEntries) {
        if (!entry.reward || !entry.reward->ItemRewarded) continue;
        Empty(mNodeRoot);
        Write(mTextTitle, entry.reward->GetItemName());
        ItemManager::Instance()->PopulateItemPanel(mNodeRoot, entry.reward, {});
    }
}
