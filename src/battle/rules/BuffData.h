#pragma once
#include "battle/rules/Enums.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "superstars/Enums.h"

class BoostItem;
class BuffRuneEffectData;
class EffectCondition_R41;
class LinkBonusItem;
class MomentPosterItem;
class NonBuffRuneEffectData;
class RPSData;
class Sprite;
class TrainerData;

// One buff of any source: what it improves, by how much, for how long. A percent value is a fraction: 0.15 shows as 15 %.
class BuffData {
public:
    using BuffType = ::BuffType;
    using BuffSource = ::BuffSource;
    using BuffParamType = ::BuffParamType;
    using BuffTargetType = ::BuffTargetType;
    using DurationType = ::BuffDurationType;
    using BuffEffectType = ::BuffEffectType;

    BuffData() = default;
    explicit BuffData(const TrainerData& row);
    explicit BuffData(const BoostItem& boost, std::optional<float> value = {});
    explicit BuffData(const LinkBonusItem& link);
    BuffData(const Ptr<BuffRuneEffectData>& effect, float value);
    BuffData(const Ptr<NonBuffRuneEffectData>& effect, float multiplier, std::string_view conditionID, std::string_view iconPath);
    explicit BuffData(const RPSData& advantage);

    std::string BuffID;
    BuffType Type = BuffType::Buff;
    BuffSource Source = BuffSource::None;
    BuffEffectType Effect = BuffEffectType::None;
    BuffParamType ParamType = BuffParamType(0);
    BuffTargetType buffTargetType = BuffTargetType::Gem;

    // What it applies to; None and "All..." are no limit.
    GemType Gem = GemType::None;
    GemModifier ModGemType = GemModifier::None;
    AbilityType Move = AbilityType::None;
    GemType affectClassGemType = GemType::None;
    std::string moveType, moveName;
    int numberTarget = 0;
    bool OnlyForGemCreatedBySnowfall = false, OnlyForGemCreatedBySmoke = false;
    bool IsAllGemColor = false;
    GemType GemCreateType = GemType::None;

    float Value = 0, Value2 = 0, Value3 = 0;
    DurationType durationType = DurationType::Hit;
    int durationNumb = 0;
    bool mitigating = false;
    int durationLeftInBattle = 0;
    std::optional<std::array<int, 4>> restrictedRandomOffsets; // top, bottom, left, right

    // Of a trainer.
    int MinTalent = 0;
    int TrainerType = 0;
    int TrainerSupportType = 0;
    int TrainerRarity = 0;
    WrestlerTier TrainerTier = WrestlerTier::Bronze;
    std::string currencyType;

    std::string IconName; // path of an on-demand picture
    Ptr<Sprite> spIcon;
    std::string displayNameInBattle;
    std::string Desc, DescAI, DescColor, originalTrainerBuffDesc;
    Ptr<EffectCondition_R41> condition;
    Ptr<MomentPosterItem> momentPosterItem;

    void RegisterBuffData_BeltRuneR39(std::string_view script, float p1, std::string_view p2, std::string_view p3, std::string_view p4,
        float multiplier, BuffSource source);
    void RegisterCondition_R41(const Ptr<NonBuffRuneEffectData>& effect, std::string_view id);
    static float GetTruncatedNumber(float value); // to hundredths
    bool ShouldAppendDescriptionForTooltip() const;
    std::string UpdateDescForModGemReudceStrengthBuff(std::string_view text, int turns) const;
    std::string GetEntourageBonusAnalytic_R49(std::string_view currencyTarget) const;
    bool ShouldShowBoostIconBattle_R41() const;
    int GetCurrentTurnLeft_R41(PlayerType side) const; // -1 without a triggered condition
    static std::string BoostIconTitleBattle_R41();
};
