#include "items/belts/BeltRarityData.h"
#include "core/ZQXLocalization.h"

BATCH_TABLE(81, BeltRarityDataManager_R39, "db_BeltRarities.json", TableFormat::Csv)
COLUMNS(BeltRarityData)
{
    COLUMN("ID", ID)
    COLUMN("Name", mName)
    COLUMN("SSRest", SSRestriction, 3)
    COLUMN("SellPrice", SellingPrice)
    COLUMN("UnlockCost", UnlockCost)
    COLUMN("RemovalCost", UnequipPrice)
    COLUMN("BeltTexture", BeltTexture)
    COLUMN("BeltHolderTexture", BeltHolderTexture)
    beltRarity = Parse(ID, BeltRarity::Count);

    List<int> slots;
    COLUMN("AvaiSlNum", slots)
    slots.resize(2);
    AvailableBuffSlot = slots[0];
    AvailableSkillSlot = slots[1];
}

std::string BeltRarityData::Name() const { return ZQXLocalization::Get(mName); }
