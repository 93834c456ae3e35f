#pragma once
#include "battle/rules/Enums.h"
#include "data/DataManager.h"
#include <optional>

struct BattleScoreFlatBufferDataRaw;

// One way to earn points in a battle that is won by them.
class BattleScoreData {
public:
    std::string ID;
    std::optional<BattleScoreGroup> Group;        // none for a name that the game doesn't know
    BattleScoreRule Rule = BattleScoreRule::None; // the same
    int Point = 0;
    int PointConvertRate = 0; // above 0: it takes so much to count once
    bool isUniversal = false; // counts in every such battle, and isn't shown as a rule of its own

    // What counts; None and empty are no limit.
    GemType GemColorParam = GemType::None, MoveColorParam = GemType::None;
    GemModifier GemModifierParam = GemModifier::None;
    std::string MoveTypeParam;
    void Populate(const BattleScoreFlatBufferDataRaw& raw);

    GemType Color() const { return GemColorParam != GemType::None ? GemColorParam : MoveColorParam; }
    bool IsMeetRequirementForRosterFilter() const; // a superstar's moves tell whether it can score so
};
class BattleScoreDataManager : public DataManager<BattleScoreData> {
    BINARY_TABLE_MANAGER(BattleScoreDataManager)
};
