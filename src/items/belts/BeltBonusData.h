#pragma once
#include "data/DataManager.h"

class BuffData;
class NonBuffRuneEffectData;

// The effect that a belt has beside those of its runes.
class BeltBonusData {
public:
    std::string ID, EffectID, Texture;
    void Populate(const Record& record);

    std::string Name() const;
    // None when the table of effects lacks it.
    Ptr<NonBuffRuneEffectData> EffectData() const;
    Ptr<BuffData> GetBuffDataOfBeltBonus() const;

private:
    std::string mName;
    mutable Ptr<NonBuffRuneEffectData> _effectData; // made when it is first asked for
};
class BeltBonusDataManager_R39 : public DataManager<BeltBonusData> {
    TABLE_MANAGER(BeltBonusDataManager_R39)
};
