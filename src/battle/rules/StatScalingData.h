#pragma once
#include "battle/rules/Enums.h"
#include "data/DataManager.h"
#include <optional>

struct StatScalingFlatBufferDataRaw;

// A number that counts as itself or as a share of a base.
struct ScalingData {
    float value = 0;
    bool percent = false;
    std::string ToDataString() const; // "10%"
};

// What makes a foe of the campaign stronger than its row. Whatever the row leaves out adds nothing.
// Per colour, the entry None counts for every colour.
class StatScalingData : public FlatRow<StatScalingFlatBufferDataRaw> {
public:
    using PerColor = PerGem<ScalingData>;
    std::optional<ScalingData> allMaxHP() const;
    std::optional<ScalingData> allBleedDmg() const;
    std::optional<ScalingData> allDodgeGemChance() const;
    std::optional<ScalingData> allDodgeMoveChance() const;
    std::optional<ScalingData> allCritGemDmg() const;
    std::optional<ScalingData> allCritMoveDmg() const;
    std::optional<ScalingData> allCritGemChance() const;
    std::optional<ScalingData> allCritMoveChance() const;
    std::optional<PerColor> allGemDmg() const;
    std::optional<PerColor> allMoveDmg() const;
    std::optional<PerColor> allSubmissionDmg() const;
    std::optional<PerColor> allFinisherDmg() const;
    std::optional<PerColor> allGemDef() const;
    std::optional<PerColor> allMoveDef() const;
    bool isScaling() const; // something is not 0

    int CalculateScaleMaxHP(int base) const;
    int CalculateScaleGemDodge(int base) const;
    int CalculateScaleMoveDodge(int base) const;
    int CalculateScaleGemCritHit(int base) const;
    int CalculateScaleGemCritRate(int base) const;
    int CalculateScaleMoveCritHit(int base) const;
    int CalculateScaleMoveCritRate(int base) const;
    PerGem<int> CalculateScaleGemDmg(const PerGem<int>& bases) const;
    void CalculateGemDef(PerGem<int>& flat, PerGem<int>& percent) const;
    void CalculateMoveDef(PerGem<int>& flat, PerGem<int>& percent) const;
    int CalculateScalingMoveDmg(GemType color, int damage) const;
    int CalculateScalingFinisherbDmg(GemType color, int damage) const;
    int CalculateScalingSubmissionbDmg(GemType color, int firstValue) const;
    int CalculateScaleBleedDmg(int secondValue) const;
};
class StatScalingDataManager_R46 : public DataManager<StatScalingData> {
    BINARY_TABLE_MANAGER(StatScalingDataManager_R46)
};
