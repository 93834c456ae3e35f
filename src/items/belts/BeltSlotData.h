#pragma once
#include "data/DataManager.h"

// One of the places for runes that belts have.
class BeltSlotData {
public:
    ENUM_IN_CLASS(BeltSlotType, Buff = 1, Skill)

    std::string ID; // its number, from 1
    std::string Name, Texture;
    BeltSlotType Type = BeltSlotType::Buff;
    void Populate(const Record& record);
};

class BeltSlotDataManager_R39 : public DataManager<BeltSlotData> {
    TABLE_MANAGER(BeltSlotDataManager_R39)
};
