#pragma once
#include "data/DataManager.h"

class BuffData;
class NonBuffRuneEffectData;

// What runes of one set give together.
class RuneSetData {
public:
    std::string ID, EffectId;
    int Required = 0; // runes
    int TalentBoost = 0;
    std::string Texture, Icon;
    void Populate(const Record& record);

    std::string Name() const;
    Ptr<NonBuffRuneEffectData> RuneSetEffectData() const; // may be none
    Ptr<BuffData> GetBuffData(int count) const;           // of so many whole sets; may be none
    std::string Describe() const;                         // how many it takes, and what they do then
    const std::string& Picture() const { return Texture.empty() ? Icon : Texture; }

private:
    std::string mName;
    mutable Ptr<NonBuffRuneEffectData> m_effect; // made when it is first asked for
};

class RuneSetDataManager_R39 : public DataManager<RuneSetData> {
    TABLE_MANAGER(RuneSetDataManager_R39)
};
