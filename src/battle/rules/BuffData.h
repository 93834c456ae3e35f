#pragma once
#include "battle/rules/BoostQuery.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "superstars/Enums.h"
#include "superstars/Forward.h"
#include <optional>
#include <string>

class BoostData;
class BoostItem;
class BuffRuneEffectData;
class EffectCondition_R41;
class EraAndStableData;
class LinkBonusItem;
class MomentPosterItem;
class NonBuffRuneEffectData;
class RPSData;
class Sprite;
class TrainerData;
class WrestlerEffectDataHelper;
struct BuffMeaning;

// One buff of any source: what it improves, by how much, for how long. A percent value is a fraction: 0.15 shows as 15 %.
// A debuff is a defence: it lowers that effect for the other side.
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
    explicit BuffData(const RPSData& advantage);
    BuffData(const Ptr<BuffRuneEffectData>& effect, float value);
    BuffData(const Ptr<NonBuffRuneEffectData>& effect, int multiplier, std::string_view conditionID, std::string_view iconPath);
    // What the server says of an opponent's belt: one effect, or none when a table lacks it; all those of a skill rune.
    static Ptr<BuffData> Parse(const WrestlerEffectDataHelper& effect);
    static BuffList ParseList(const WrestlerEffectDataHelper& skillRune);
    // The same buff, with a duration and a condition of its own for a battle to count down.
    Ptr<BuffData> Clone() const;

    std::string BuffID;
    BuffType Type = BuffType::Buff;
    BuffSource Source = BuffSource::None;
    BuffEffectType Effect = BuffEffectType::None;
    BuffParamType ParamType = BuffParamType(0);
    BuffTargetType buffTargetType = BuffTargetType::Gem;
    bool isNewFormula = false;    // counts on top of all the others; no table asks for that so far
    bool isWarScoreBoost = false; // has no effect in the ring, and is listed all the same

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
    std::string displayNameInBattle; // a text key
    std::string Desc, DescAI, DescColor, originalTrainerBuffDesc;
    Ptr<EffectCondition_R41> condition;
    Ptr<MomentPosterItem> momentPosterItem;

    // Takes effect and strength from a table's words. Strengths in percent are written so: "15".
    void Register(std::string_view buffID, std::string_view strength, std::string_view target);
    void RegisterBuffData_BeltRuneR39(std::string_view script, float p1, std::string_view p2, std::string_view p3, std::string_view p4,
        int multiplier, BuffSource source);
    void RegisterCondition_R41(const NonBuffRuneEffectData& effect, std::string_view id);

    bool IsInForce() const; // it has not run out, and waits for no trigger
    bool IsActiveFor(const BoostQuery& query) const;
    double Strength() const; // its value, with what repeated triggers have added

    // As players read it. Both texts are empty for a record without a buff.
    static void GetBuffDescription(const EraAndStableData& group, std::string& own, std::string& opponent);
    static void GetBuffDescription(const BoostData& boost, std::string& own, std::string& opponent);
    static float GetTruncatedNumber(float value); // to hundredths
    bool ShouldAppendDescriptionForTooltip() const;
    std::string UpdateDescForModGemReudceStrengthBuff(std::string_view text, int turns) const;
    std::string GetEntourageBonusAnalytic_R49(std::string_view currencyTarget) const;
    bool ShouldShowBoostIconBattle_R41() const;
    int GetCurrentTurnLeft_R41(PlayerType side) const; // -1 without a triggered condition
    static std::string BoostIconTitleBattle_R41();

private:
    void SetMeaning(const BuffMeaning& meaning);
    void SetTarget(std::string_view name);
    void Describe(std::string_view buffID);
    void SetTexts(const std::string& own, const std::string& opponent);
    std::string FillIn(std::string text, bool colored) const;
};

// Boosted numbers are rounded up; the dust that fractions leave behind does not count.
int RoundUpBoosted(double value);
