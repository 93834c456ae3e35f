#pragma once
#include "battle/rules/BoostQuery.h"
#include "data/DataManager.h"

class NonBuffRuneEffectData;

ENUM(RuneType, Buff = 2, Skill)

// A kind of rune. The table has the skill runes; each also stands for a new one of its kind as a reward.
class RuneData {
public:
    virtual ~RuneData() = default;

    std::string ID, SlotID, Textures;
    List<std::string> EffectsID;
    void Populate(const Record& record);

    virtual std::string Name() const;
    std::string SkillRuneDescription() const;
    std::string SkillRuneRarity() const;
    virtual int RemovalCost() const { return m_removalCost; }
    virtual int StarLvl() const { return 0; }
    // Without the id of an owned rune, conditions are named after the kind.
    BuffList GetBuffDatas(int level, RuneType type, std::string_view runeItemID) const;

private:
    std::string m_name, m_description, m_rarity;
    int m_removalCost = 0;
};
class RuneDataManager_R39 : public DataManager<RuneData> {
    TABLE_MANAGER(RuneDataManager_R39)
};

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

private:
    std::string m_name;
};
class RuneSetDataManager_R39 : public DataManager<RuneSetData> {
    TABLE_MANAGER(RuneSetDataManager_R39)
};
