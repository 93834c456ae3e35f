/*
 * Turns raw table rows into typed scoring rules. An unknown rule, colour or modifier name becomes
 * None, while an unknown group leaves Group empty.
 */
#include "battle/rules/BattleScoreData.h"
#include "data/FlatTable.h"
#include "data/tables/BattleScore_generated.h"

FLAT_TABLE(83, BattleScoreDataManager, "db_BattleScore.bin", BattleScoreFlatBuffer, ID)

void BattleScoreData::Populate(const BattleScoreFlatBufferDataRaw& raw)
{
    Group = Parse<BattleScoreGroup>(View(raw.Group()));
    Rule = Parse(View(raw.Rule()), BattleScoreRule::None);
    Point = raw.Point();
    PointConvertRate = raw.PointConvertRate();
    isUniversal = raw.Universal() == 1;
    GemColorParam = Parse(View(raw.GemColorParam()), GemType::None);
    MoveColorParam = Parse(View(raw.MoveColorParam()), GemType::None);
    // Unlike the other names, this one is matched in any letter case.
    GemModifierParam = Parse(View(raw.GemModifierParam()), GemModifier::None, EnumText::AnyCase);
    MoveTypeParam = View(raw.MoveTypeParam());
}

bool BattleScoreData::IsMeetRequirementForRosterFilter() const
{
    switch (Rule) {
    case BattleScoreRule::None:
    case BattleScoreRule::MatchWon:
    case BattleScoreRule::DamageDone:
    case BattleScoreRule::Pin:
    case BattleScoreRule::DamageThreshold: return false;
    // A rule that isn't listed above lands here, so a new one counts as depending on the
    // superstar's moves unless it is universal.
    default: return !isUniversal;
    }
}
