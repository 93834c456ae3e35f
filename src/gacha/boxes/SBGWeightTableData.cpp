#include "gacha/boxes/SBGWeightTableData.h"

#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Sort.h"

TABLE(SBGWeightTableDataManager, "db_SBGWeightTables.json", TableFormat::Csv)
COLUMNS(SBGWeightTableData)
{
    COLUMN("TableID", ID)
    COLUMN("ItemsID", ItemsID)
    COLUMN("ItemsType", ItemsType)
    COLUMN("Amount", Amount)
    COLUMN("Tier", Tier)
    COLUMN("LevelUnlock", LevelUnlock)
    COLUMN("HCValue", HCValue)
    COLUMN("Weight", Weight)
    COLUMN("QuantityPerAmount", QuantityPerAmount)
    COLUMN("ShowInActivityTracker", ShowInActivityTracker)
    COLUMN("ShowInLogAndToast", ShowInLogAndToast)
    COLUMN("HiddenUntilPulled", HiddenUntilPulled)
    if (record.Has("Version")) TryParseNumber(record.Text("Version"), Version);

    // Everybody reads all columns at the same place.
    size_t items = ItemsID.size();
    for (const List<int>* column : {&Amount, &Tier, &LevelUnlock, &HCValue, &Weight, &QuantityPerAmount})
        items = std::min(items, column->size());
    if (items < ItemsID.size()) LogWarning("The social box " + ID + " lacks columns for its last items, which are left out.");
    ItemsID.resize(items);
    ItemsType.resize(items);
    for (List<int>* column : {&Amount, &Tier, &LevelUnlock, &HCValue, &Weight, &QuantityPerAmount, &ShowInActivityTracker,
             &ShowInLogAndToast, &HiddenUntilPulled})
        column->resize(items);
}

bool SBGWeightTableData::isItemHidden(int itemIndex, const List<int>& pulled) const
{
    return Has(itemIndex) && HiddenUntilPulled[size_t(itemIndex)] != 0 && !pulled.Contains(itemIndex);
}

Map<int, float> SBGWeightTableData::GetTierRateByLevel(
    int currentLevel, const Map<int, List<int>>& itemsByTier, const List<int>& unlockedByBoosts, const Map<int, int>& remaining) const
{
    Map<int, float> scores; // of items
    List<int> lockedTiers;
    for (const auto& [item, left] : remaining) {
        if (!Has(item)) continue;
        const size_t i = size_t(item);
        const bool isUnlocked = LevelUnlock[i] <= currentLevel || unlockedByBoosts.Contains(item);
        if (isUnlocked && Weight[i] != 0) scores.Set(item, float(Weight[i]) * float(left));
        else if (LevelUnlock[i] > currentLevel) lockedTiers.Add(Tier[i]);
    }

    Map<int, float> rates;
    float all = 0;
    for (const auto& [tier, items] : itemsByTier) {
        float sum = 0;
        for (const int item : items) sum += scores.Get(item);
        rates.Set(tier, sum);
        all += sum;
    }
    for (auto& [tier, rate] : rates) {
        if (all <= 0) rate = 0;
        else if (rate == 0 && lockedTiers.Contains(tier)) rate = -1;
        else rate = rate / all * 100;
    }
    return rates;
}

void SBGWeightTableData::SortByValue(List<int>& itemIndexes) const
{
    StableSort(itemIndexes, [this](int a, int b) { return HCValue[size_t(a)] > HCValue[size_t(b)]; });
}
