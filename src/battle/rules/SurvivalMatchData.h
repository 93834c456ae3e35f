#pragma once
#include "data/DifficultyTables.h"

struct SurvivalMatchFlatBufferDataRaw;

// A quest in which the player has to last for some turns. The id is that of the quest.
class SurvivalMatchData : public FlatRow<SurvivalMatchFlatBufferDataRaw> {
public:
    int TurnCount() const;
    int InitialMP() const;
    int SignatureMoveMPReducedAmount() const; // by which the player's finishers cost less
};
DIFFICULTY_TABLE_MANAGERS(SurvivalMatchDataManager, SurvivalMatchData)
