#pragma once
#include "battle/rules/Enums.h"
#include "data/DifficultyTables.h"

struct AlternateGemWeightFlatBufferDataRaw;

// A quest in which some colours come more often. The id is that of the quest.
class AlternateGemWeightData : public FlatRow<AlternateGemWeightFlatBufferDataRaw> {
public:
    int BlackGemWeight() const;
    int RedGemWeight() const;
    int PurpleGemWeight() const;
    int BlueGemWeight() const;
    int YellowGemWeight() const;
    int GreenGemWeight() const;
    int LootBoxGemWeight() const;
    int GetAlternatedWeightByGemType(GemType type) const; // 0 for what is no single gem
};
DIFFICULTY_TABLE_MANAGERS(AlternateGemWeightDataManager, AlternateGemWeightData)
