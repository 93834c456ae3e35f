#pragma once
#include "data/DataManager.h"
#include "items/belts/plates/RuneEnums.h"

struct Color;

// What buff runes of one rarity cost, and at which levels their secondary effects come.
class RuneRarityData {
public:
    std::string ID, Textures;
    RuneRarity Rarity = RuneRarity::Common;
    List<int> MilestoneLvls;          // at each a secondary effect is gained or raised
    int UnlockedSecondaryEffects = 0; // so many of the first milestones only raise one
    void Populate(const Record& record);

    std::string Name() const;
    // 0 for stars that the row lacks.
    int GetSellingPrice(int star) const { return PriceForStar(m_sellingPrices, star); }
    int GetRemovalCost(int star) const { return PriceForStar(m_removalCosts, star); }
    static int PriceForStar(const List<int>& prices, int star);

    // The levels that bring a new secondary effect: all of them, and those that a rune has still before it.
    List<int> GetLevelUnlockSecondaryEffect() const;
    List<int> MilestoneLeftToUnlockEffect(int runeLevel) const;

    static Color RuneRarityToColor(RuneRarity rarity);

private:
    std::string m_name;
    List<int> m_sellingPrices, m_removalCosts;
};

class RuneRarityDataManager_R39 : public DataManager<RuneRarityData> {
    TABLE_MANAGER(RuneRarityDataManager_R39)
public:
    Ptr<RuneRarityData> GetDataByRarity(RuneRarity rarity) const;
};
