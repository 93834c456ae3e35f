#pragma once
#include "battle/rules/ParamValue.h"
#include "data/ForgivingDataManager.h"

// A gem type as the table describes it: names, pictures, how often it comes.
class GemData {
public:
    std::string ID;
    GemType BlockColor = GemType::None;
    std::string TexturePath_Blank, TexturePath_Icon, TexturePath_Hardcore, TexturePath_FXMask;
    int DefaultWeight = 0;
    float NormalValue = 0, MultipliedChance = 0; // the chance in percent that a new one counts twice
    void Populate(const Record& record);

    std::string DisplayName() const;
    std::string R26DisplayName() const; // a shorter one, where there is one
    std::string Description() const;
    std::string GetNormalIconTexturePath() const; // in the running battle

    // How often it comes, with the bonuses of the running battle.
    int NormalWeight() const { return GetWeight(m_normalWeight); }
    int AlternatedWeight() const { return GetWeight(m_alternatedWeight); } // in battles with weights of their own
    void SetAlternatedWeight(int weight) { m_alternatedWeight = weight; }
    float CalculateWeightBonus() const;

private:
    int GetWeight(int base) const;

    std::string m_displayName, m_description;
    int m_normalWeight = 0, m_alternatedWeight = 0;
};
class GemDataManager : public ForgivingDataManager<GemData> {
    TABLE_MANAGER(GemDataManager)
public:
    Ptr<GemData> GetDataByGemType(GemType type);

    // What boosts add to a colour's weight in the running battle, in percent.
    float GetWeightBonusPercentage(GemType type) const { return m_weightBonuses[type]; }
    void SetWeightBonusPercentage(GemType type, float percent) { m_weightBonuses[type] = percent; }
    void AddWeightBonusPercentage(GemType type, float percent) { m_weightBonuses[type] += percent; }
    void ClearWeightBonus(GemType type) { m_weightBonuses[type] = 0; }

private:
    PerGem<float> m_weightBonuses;
};
