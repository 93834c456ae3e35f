/*
 * Gives the turn count, initial MP and finisher discount of a survival quest, each straight from a
 * column of its row.
 */
#include "battle/rules/SurvivalMatchData.h"

#include "data/FlatTable.h"
#include "data/tables/SurvivalMatch_generated.h"

DIFFICULTY_TABLES(62, SurvivalMatchDataManager, "db_SurvivalMatch", SurvivalMatchFlatBuffer, QuestID)

int SurvivalMatchData::TurnCount() const { return raw->A1(); }
int SurvivalMatchData::InitialMP() const { return raw->B1(); }
int SurvivalMatchData::SignatureMoveMPReducedAmount() const { return raw->C1(); }
