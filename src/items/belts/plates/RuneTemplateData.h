#pragma once
#include "data/DataManager.h"
#include "items/belts/plates/RuneEnums.h"
#include "items/belts/plates/SecondEffectData.h"
#include "superstars/Forward.h"

class RuneSetData;

// A rune with fixed effects, for the belts of foes.
class RuneTemplateData {
public:
    std::string ID, SlotID;
    RuneRarity Rarity = RuneRarity::Common;
    RuneType Type = RuneType::Buff;
    int Star = 0, Level = 0;
    std::string priEffectID;
    List<SecondEffectData> secondaryEffects;
    void Populate(const Record& record);

    Ptr<RuneSetData> Set() const; // may be none
    // What it gives in battle.
    BuffList GetPrimaryEffects() const;
    BuffList GetSecondaryEffects() const;

private:
    std::string m_setID;
};

class RuneTemplateDataManager_R41 : public DataManager<RuneTemplateData> {
    TABLE_MANAGER(RuneTemplateDataManager_R41)
};
