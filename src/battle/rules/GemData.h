#pragma once
#include "battle/rules/ParamValue.h"
#include "data/ForgivingDataManager.h"

class PZGameBlockUI_R50;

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
    void SetNormalWeight(int weight) { m_normalWeight = weight; }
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

// A gem modifier as the table describes it: names, the picture over the gem, whom it affects and how that reads.
class GemModifierData {
public:
    using AffectedPlayer = ::AffectedPlayer;

    std::string ID;
    GemModifier gemModifier = GemModifier::None;               // none for an unknown id
    std::string TexturePath1, TexturePath2, ShadowTexturePath; // "<multiplier>" stands for the gem's number
    List<std::string> ValidGemIDs;
    AffectedPlayer affectedPlayer = AffectedPlayer::Both;
    int AIPriority_AffectsSelf = 0, AIPriority_AffectsOpponent = 0;
    std::string TargetGemID; // what a snowfall or smoke gem turns into
    void Populate(const Record& record);

    std::string DisplayName() const;
    std::string R26DisplayName() const;
    std::string Description_AffectsSelf() const;
    std::string Description_AffectsOpponent() const;

    std::string GetTexturePath(int ownerPlayerIndex, int multiplier) const; // empty when it shows none
    std::string GetShadowTexturePath(int multiplier) const { return ParseTexturePath(ShadowTexturePath, multiplier); }
    static std::string ParseTexturePath(std::string_view path, int multiplier);

    bool IsValidGemID(std::string_view gemID) const { return ValidGemIDs.Contains(gemID); }
    bool IsValidGemType(GemType type) const;
    bool AffectsPlayer(int playerIndex, int ownerPlayerIndex) const;
    bool HasOwnership() const { return affectedPlayer == AffectedPlayer::Owner || affectedPlayer == AffectedPlayer::Opponent; }

    // A description with what the gem on the board tells, at the growth of the move that made it. Scripts of boss gems have a
    // table of their own, which the R50 form knows.
    std::string GetParsedDescription_AffectsSelf(const PZGameBlockUI_R50& gem, float levelGrowth) const;
    std::string GetParsedDescription_AffectsOpponent(const PZGameBlockUI_R50& gem, float levelGrowth) const;
    std::string GetParsedDescription_AffectsPlayer_R50(std::string_view description, const PZGameBlockUI_R50& gem, float levelGrowth) const;
    std::string ParseDescription(const PZGameBlockUI_R50& gem, std::string_view description, float levelGrowth) const;
    std::string ParseDescription_R50(const PZGameBlockUI_R50& gem, std::string_view description, float levelGrowth) const;
    // The script that a parameter's name stands for on a super-countdown gem; empty for other names.
    static std::string SCGGetParamString(std::string_view gemModifierParameter, const SuperCountdownParameter& countdown);

    // A value as players read it: gems by their display names. Negated, numbers change their sign.
    static std::string ConvertToString(const ParamValue& value, bool negate);

private:
    std::string FillTokens(const PZGameBlockUI_R50& gem, std::string text, float levelGrowth, bool isBossGem) const;

    std::string m_displayName, m_descriptionSelf, m_descriptionOpponent;
};
class GemModifierDataManager : public ForgivingDataManager<GemModifierData> {
    TABLE_MANAGER(GemModifierDataManager)
public:
    // The player sees only his own traps.
    static bool IsGemModifierVisible(GemModifier modifier, int ownerPlayerIndex)
    {
        return modifier != GemModifier::Trap || ownerPlayerIndex == 0;
    }
};
