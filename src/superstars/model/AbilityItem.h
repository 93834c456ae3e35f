#pragma once
#include "battle/rules/GeneratePerkDetail.h"
#include "battle/rules/ParamValue.h"
#include "engine/core/Callback.h"
#include "engine/core/Map.h"
#include "superstars/Forward.h"
#include <array>

class QuestLoadoutEntry;

// What a new set of buffs does to the numbers of a description; bits.
ENUM(AbilityPreviewState, NO_CHANGE = 0, UP = 1, DOWN = 2, BOTH = 3)
constexpr AbilityPreviewState operator|(AbilityPreviewState a, AbilityPreviewState b) { return AbilityPreviewState(int(a) | int(b)); }

// One move of a superstar with its progress.
// The server knows a single number for that, the training points spent; level and points within it follow from the rarity.
class AbilityItem {
public:
    static constexpr int kValueCount = 7; // the damage and six values
    template <class T>
    using PerValue = std::array<T, kValueCount>;

    explicit AbilityItem(bool passive = false) : isPassive(passive) {}
    AbilityItem(Ptr<AbilityData> row, bool passive, bool consumable);
    AbilityItem(std::string_view id, bool passive);
    AbilityItem(Ptr<AbilityData> row, int level, int priority, int rarity, bool passive);
    AbilityItem(const QuestLoadoutEntry& entry, int rarity);
    static Ptr<AbilityItem> FromRecord(const Value& record, bool passive); // its level follows with the rarity
    virtual ~AbilityItem() = default;

    Ptr<AbilityData> Form; // none for an unknown id
    bool isPassive = false;
    bool isConsumable = false;
    int TotalXP = 0;          // all points spent
    int XP = 0;               // those within the level
    int AbilityPriority = -1; // how the computer ranks it among its owner's moves
    AbilityType Type = AbilityType::None;
    int scaleDamage = 0, scaleVal1 = 0, scaleBleedDamage = 0; // what campaign foes deal on top
    Function<int, GemType> getAbilityLevelBonusCallback;      // a battle's bonus for moves of a colour

    std::string_view GetID() const; // empty without a row
    int AbilityLevel() const;       // with the bonus of the battle
    int StoredLevel() const { return m_level; }
    void SetAbilityLevel(int level) { m_level = level; }

    // From 0 at the first level to 1 at the highest.
    float LevelPct() const { return LevelPctAt(AbilityLevel()); }
    float ExpCurve() const;
    float LevelGrowth() const { return GrowthAt(AbilityLevel()); }
    float GrowthAt(int level) const;
    int Cost1() const;
    int CoolDown() const;
    int TalentScoreAbility() const;
    int Damage() const;
    int CalcDamage(const TriggerScriptData& script, bool preview, float previewGrowth) const;
    // Value 1 to 6 of the move's script, or of another one; in battle, those that are damage come with the side's boosts.
    int TriggerVal(int number) const;
    int TriggerVal1() const { return TriggerVal(1); }
    int TriggerVal2() const { return TriggerVal(2); }
    int TriggerVal3() const { return TriggerVal(3); }
    int TriggerVal4() const { return TriggerVal(4); }
    int TriggerVal5() const { return TriggerVal(5); }
    int TriggerVal6() const { return TriggerVal(6); }
    int GetTriggerVal(int number, const TriggerScriptData& script, bool useGrowth = false, float growth = 0) const;
    Map<std::string, ParamValue> BuildParameterDict(const TriggerScriptData& script) const;

    void ConvertTotalTPToLevelAndTP(int rarity);
    void ConvertLevelAndTPToTotalTP(int rarity);
    static int GetAbilityLevelCap(const WrestlerItem& wrestler);
    int AbilityMaxLevel(const WrestlerItem& wrestler) const { return GetAbilityLevelCap(wrestler); }
    bool IsAtMaxLevel(const WrestlerItem& wrestler) const { return AbilityLevel() == GetAbilityLevelCap(wrestler); }
    // The same move's id at another star count.
    static std::string GetAbilityIdWithRarity(std::string_view id, int rarity);

    void SaveToDict(Value& record) const;
    void Deserialize(const Value& record);

    // Descriptions, with colour tags. All are empty for a move without a row.

    // At the move's level.
    std::string GetParsedDescription(bool ignoreBuffsForSecondEffect = false);
    std::string ReplaceTokens(std::string_view text, bool ignoreBuffsForSecondEffect = false);
    // At a chosen level, its values in one colour.
    std::string GetParsedDescription(int level, std::string_view color = {});
    std::string ReplaceTokens(std::string_view text, int level, std::string_view color = {});
    // Now and with other buffs: values that rise or fall take the colours.
    struct BoostPreview {
        const BuffList* now = nullptr;
        const BuffList* next = nullptr;
        std::string_view upColor, downColor;
        Ptr<TriggerScriptData> script; // another one than the move's own
        bool checkLose = false;
        bool atGrowth = false; // values at `growth` instead of the move's level
        float growth = 0;
        std::string_view color; // one for all values
    };
    std::string GetParsedPreviewDescription(const BoostPreview& preview, AbilityPreviewState& state);
    std::string ReplaceTokens(std::string_view text, const BoostPreview& preview, AbilityPreviewState& state);
    // With the superstar's perks and boosts against without.
    std::string GetParsedPreviewDescriptionR15(const BuffList* buffs, WrestlerItem& wrestler, bool updateSubmissionDamage, int playerIndex);
    std::string GetParsedInstructions15(const BuffList* buffs, WrestlerItem& wrestler);
    std::string ReplaceTokensR15(std::string_view text, const BuffList* buffs, WrestlerItem& wrestler);

    // A colour or modifier by its short name; "0" for any other value.
    static std::string R26ConvertToString(const ParamValue& value);

    PerValue<float> MoveValue{}, MoveValueWithoutPerk{}; // what the last description with perks came to
    GeneratePerkDetail DetailGeneratePerkValue;
    BuffList Buffs_Now, Buffs_New; // of the last preview

protected:
    void ReadType();

private:
    class Description;
    float LevelPctAt(int level) const;

    int m_level = 1;
    std::string m_upColor, m_downColor;
    AbilityPreviewState m_state = AbilityPreviewState::NO_CHANGE;
    int m_nested = 0;
    bool m_updateSubmissionDamage = false;
    int m_playerIndex = 0;
};
