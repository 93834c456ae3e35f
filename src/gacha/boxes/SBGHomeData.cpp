/*
 * Answers how many prizes are left, were there at first, or are locked, for one prize or a whole
 * tier. Nothing is stored: each call asks SBGManager for the selected box and weight table, so the
 * numbers follow the latest answer, and both must be set before a call.
 */
#include "gacha/boxes/SBGHomeData.h"

#include "gacha/boxes/SBGManager.h"

static int At(const List<int>& column, int itemIndex)
{
    // An item index outside the column gives 0, so a table shorter than the box counts as amount 0
    // and unlock level 0.
    return itemIndex >= 0 && itemIndex < column.Count() ? column[size_t(itemIndex)] : 0;
}

int SBGTierRewardData::RemainingCount() const { return SBGManager::Instance()->selectedSBGEvent->RemainingOf(itemIndex); }
int SBGTierRewardData::OriginalCount() const { return At(SBGManager::Instance()->selectedWeightTable->Amount, itemIndex); }
int SBGTierRewardData::LevelUnlock() const { return At(SBGManager::Instance()->selectedWeightTable->LevelUnlock, itemIndex); }
bool SBGTierRewardData::IsLocked() const { return !SBGManager::Instance()->IsUnlocked(itemIndex); }

template <class Count>
static int Sum(const List<Ptr<SBGTierRewardData>>& rewards, Count count)
{
    int sum = 0;
    for (const Ptr<SBGTierRewardData>& reward : rewards) sum += count(*reward);
    return sum;
}

int SBGTierData::RemainingCountOnGrid() const
{
    return Sum(_cachedRewardTiles, [](const SBGTierRewardData& reward) { return reward.RemainingCount(); });
}
int SBGTierData::RemainingUnlockedCountOnGrid() const
{
    // With 3 left of an open prize and 5 of a locked one this gives 3, where RemainingCountOnGrid
    // gives 8.
    return Sum(_cachedRewardTiles, [](const SBGTierRewardData& reward) { return reward.IsLocked() ? 0 : reward.RemainingCount(); });
}
int SBGTierData::OriginalCountOnGrid() const
{
    return Sum(_cachedRewardTiles, [](const SBGTierRewardData& reward) { return reward.OriginalCount(); });
}
