#pragma once
#include "data/DataManager.h"

ENUM(BeltRarity, Common = 0, Uncommon, Rare, Epic, Legendary, Ultimate, Mythic, Count)

// What belts of one rarity allow and cost. Prices are in the currency of belts.
class BeltRarityData {
public:
    std::string ID;
    BeltRarity beltRarity = BeltRarity::Count; // stays Count when the id names no rarity
    int SSRestriction = 0;                     // the fewest stars of a superstar who may wear it
    int AvailableBuffSlot = 0, AvailableSkillSlot = 0;
    int SellingPrice = 0, UnequipPrice = 0;
    List<int> UnlockCost; // of the next slot: first with one slot open, then with two, and so on
    std::string BeltTexture, BeltHolderTexture;
    void Populate(const Record& record);

    std::string Name() const;
    int intBeltRarity() const { return int(beltRarity); }
    int AllAvailableSlot() const { return AvailableBuffSlot + AvailableSkillSlot; }

private:
    std::string mName;
};

class BeltRarityDataManager_R39 : public DataManager<BeltRarityData> {
    TABLE_MANAGER(BeltRarityDataManager_R39)
};
