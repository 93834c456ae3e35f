#pragma once
#include "data/DataManager.h"

class BeltBonusData;
class RuneSetData;
class RuneTemplateData;

// A belt that the campaign gives to a foe.
class BeltTemplateData {
public:
    std::string ID, Rarity;
    List<std::string> ListSlotsID; // by slot: four rune templates, then skill runes
    void Populate(const Record& record);

    Ptr<BeltBonusData> BeltBonus() const; // may be none
    List<Ptr<RuneTemplateData>> GetListRuneTemplate() const;
    // The sets that its runes complete, and how many times each.
    List<std::pair<Ptr<RuneSetData>, int>> GetListRuneSet() const;

private:
    std::string m_bonusID;
};

class BeltTemplateDataManager_R41 : public DataManager<BeltTemplateData> {
    TABLE_MANAGER(BeltTemplateDataManager_R41)
};
