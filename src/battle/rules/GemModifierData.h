#pragma once
#include "battle/rules/ParamValue.h"
#include "data/ForgivingDataManager.h"

class PZGameBlockUI_R50;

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
    // The player sees only their own traps.
    static bool IsGemModifierVisible(GemModifier modifier, int ownerPlayerIndex)
    {
        return modifier != GemModifier::Trap || ownerPlayerIndex == 0;
    }
};
