#pragma once
#include "data/DataManager.h"

struct BossFlatBufferDataRaw;

// The faction's boss at one difficulty.
class BossData {
public:
    std::string ID;
    std::string SSID, SkinViualID; // its body, and how that looks
    int Diff = 1;
    int HP = 0;
    List<std::string> Abilities;
    List<int> AbilitiesTurn;      // places in Abilities, turn after turn
    List<int> MoveNumbers;        // how many of those each turn takes
    int LoopPoint = 0;            // the turn at which it goes on after the last
    List<int> EveryTurnAbilities; // places in Abilities
    List<std::string> Attributes; // its strengths and weaknesses: rows of PlayerBoostData
    List<std::string> Rewards;
    void Populate(const BossFlatBufferDataRaw& raw);
};
class BossDataManager : public DataManager<BossData> {
    BINARY_TABLE_MANAGER(BossDataManager)
};
