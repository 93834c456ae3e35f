#pragma once
#include "battle/rules/Enums.h"
#include "data/DataManager.h"
#include "superstars/Forward.h"

class WrestlerEffectDataHelper;

// A change of a stat that grows with the stars and the level of its rune.
class BuffRuneEffectData {
public:
    std::string ID;
    std::string TextureBg, TextureIcon, TextureFull;
    std::string TriggerScript, Param2, Param3, Param4;
    // By stars, from 1.
    List<float> PrimaryParam1Min, PrimaryParam1Max; // at the first and at the highest level
    List<float> SecondaryParamMin, SecondaryParamMinIncrease, SecondaryParamMaxIncrease;
    static inline int maxStarLvl = 0; // of all rows
    void Populate(const Record& record);

    std::string Name() const;
    float PrimaryEffectValue(int stars, int level) const; // 0 for stars that the row lacks
    float GetCurrentEffectValue(const WrestlerEffectDataHelper& effect) const;
    std::string GetDesc(float value, bool isPercent) const;
    // A strength as tiles show it: "+12%". Whole numbers are rounded up.
    std::string ValueText(float value, bool withPlus = true) const { return ParseEffectValueToStr(value, ParamType(), withPlus, true); }
    static std::string ParseEffectValueToStr(float value, BuffParamType type, bool withPlus, bool withPercent);
    static std::string GetPositiveSymbols(float value, bool include) { return include && value >= 0 ? "+" : ""; }
    static std::string GetPercentSymbol(BuffParamType type, bool include);
    static std::string AppendDescriptionForTooltip(const std::string& text, BuffParamType type); // says whether it is a share
    // "id:value" and "id:stars:level". What is missing is 0 for a value and 1 for the others, what is no number 0.
    static void ParseInputToValueAndID(std::string_view text, std::string& id, float& value);
    static void ParseInputToValueAndID(std::string_view text, std::string& id, int& star, int& level);
    BuffParamType ParamType() const;
    const Ptr<BuffData>& Sample() const; // what it does, whatever its strength
    std::string NameForTooltip() const;  // says whether it is a share where another effect has the same name

private:
    std::string mName, mDesc;
    mutable Ptr<BuffData> m_sample;
};
class BuffRuneEffectDataManager_R39 : public DataManager<BuffRuneEffectData> {
    TABLE_MANAGER(BuffRuneEffectDataManager_R39)
};

// An effect of skill runes, rune sets and belts; many wait for a condition.
class NonBuffRuneEffectData {
public:
    std::string ID;
    std::string Texture; // only copies have one
    EffectConditionType condition = EffectConditionType::None;
    List<std::string> conditionVars;
    std::string TriggerScript;
    float Param1 = 0;
    std::string Param2, Param3, Param4, Param5, Param6;
    bool isPercentType = false;
    int TalentBoost = 0;
    bool IsStacked = false;
    void Populate(const Record& record);

    std::string Desc() const; // with its placeholders
    std::string GetDesc(int multiplier) const;
    std::string ParseDesc(float multiplier) const;
    static std::string ReplaceDescValue(std::string_view text, std::string_view placeholder, std::string value);
    void OverideTexture(std::string path) { Texture = std::move(path); }
    // For a set or a belt, which shows its own picture and counts talent itself.
    Ptr<NonBuffRuneEffectData> CopyWithTexture(std::string texture) const;
    // What the battle server calls its condition: "RUNE_SET_", the set, "_" and this id. Empty without a condition.
    std::string GetConditionID(std::string_view prefix, std::string_view ownerID) const;

private:
    std::string mDesc;
    mutable std::string desc; // for that many times
    mutable float multipleValue = 0;
};
class NonBuffRuneEffectDataManager_R39 : public DataManager<NonBuffRuneEffectData> {
    TABLE_MANAGER(NonBuffRuneEffectDataManager_R39)
};
