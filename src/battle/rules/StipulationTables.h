#pragma once
#include "battle/rules/Enums.h"
#include "data/DifficultyTables.h"

struct AlternateGemWeightFlatBufferDataRaw;
struct GemModSpawnFlatBufferDataRaw;
struct SurvivalMatchFlatBufferDataRaw;

// What makes some quests of the campaign different. The ids are those of the quests.

// The player has to last for some turns.
class SurvivalMatchData : public FlatRow<SurvivalMatchFlatBufferDataRaw> {
public:
    int TurnCount() const;
    int InitialMP() const;
    int SignatureMoveMPReducedAmount() const; // by which the player's finishers cost less
};
DIFFICULTY_TABLE_MANAGERS(SurvivalMatchDataManager, SurvivalMatchData)

// Gems of one modifier come all the time.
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

// Some colours come more often.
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
