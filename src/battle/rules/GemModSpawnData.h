#pragma once
#include "data/DifficultyTables.h"

struct GemModSpawnFlatBufferDataRaw;

// A quest in which gems of one modifier keep coming. The id is that of the quest.
class GemModSpawnData : public FlatRow<GemModSpawnFlatBufferDataRaw> {
public:
    std::string_view GemModifierID() const;
    int InitialGemModPerc() const;
    int NewGemModPerc() const;      // the chance of a new gem
    int ConvertGemInterval() const; // each so many turns, so many gems get it; 0: none do
    int ConvertGemCount() const;
    std::string_view ColorToMod() const; // of those; a gem type or "All"
    int GemModStrength() const;          // -1: the usual one
};
DIFFICULTY_TABLE_MANAGERS(GemModSpawnDataManager, GemModSpawnData)
