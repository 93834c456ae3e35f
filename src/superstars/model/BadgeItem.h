#pragma once
#include "superstars/Enums.h"
#include "superstars/Forward.h"
#include "superstars/rows/BadgeData.h"

class PlayerState;

// A badge as a superstar wears it; its effects improve stats, gem weights or move energy.
class BadgeItem {
public:
    using ScriptType = BadgeScriptType;

    explicit BadgeItem(Ptr<BadgeData> row) : Form(std::move(row)), BadgeLevel(1) {}
    explicit BadgeItem(std::string_view id, int level = 0);
    explicit BadgeItem(const Value& record) { Deserialize(record); } // as the player's badges are saved

    Ptr<BadgeData> Form; // none for an unknown id
    int UniqueId = 0;    // in the player's inventory
    int BadgeLevel = 0;

    void AssignUniqueId(); // one that no badge has had
    void Deserialize(const Value& record);
    void SaveToDict(Value& record) const;

    bool IsAtMaxLevel() const { return Form && BadgeLevel == Form->MaxLevel; }
    float LevelPct() const; // 0 at the first level, 1 at the highest
    float ExpCurve() const;
    float LevelGrowth() const { return LevelPct(); }
    int RequiredStatValue() const;
    int TalentScoreBadge() const;
    bool CanHeWearThisBadge(Ptr<WrestlerItem> wrestler) const; // none: the current superstar
    bool IsThisBadgeWearable(int slotShape) const { return Form && Form->SlotShape == slotShape; }

    // The value of one effect at the badge's level, and what it comes to when asked about a stat or a gem type; none without a function.
    struct Question {
        WrestlerStat stat = WrestlerStat::None;
        GemType gem = GemType::None;
        std::optional<float> val; // in place of the effect's own value
    };
    float GetEffectValue(int effect) const;
    std::optional<float> CallScriptFunction(int effect, const Question& question) const;
    static Ptr<PlayerState> CreateDummyPlayer(); // of the current superstar, for effects outside a battle

    // The bonus of all effects together.
    float GetStatBonus(WrestlerStat stat) const { return GetBonus(ScriptType::WrestlerStat, {.stat = stat}); }
    float GetGemBonus(ScriptType type, GemType gem) const { return GetBonus(type, {.gem = gem}); }

private:
    float GetBonus(ScriptType type, const Question& question) const;
    int At(BadgeData::Range range) const;
    const BadgeData::EffectInfo* GetEffect(int effect) const;
};
