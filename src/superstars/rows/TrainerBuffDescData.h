#pragma once
#include "data/DataManager.h"

struct TrainerBuffDescFlatBufferDataRaw;

// How a buff reads in the player's language, before its numbers are filled in. Despite the name it serves buffs of every source.
class TrainerBuffDescData : public FlatRow<TrainerBuffDescFlatBufferDataRaw> {
public:
    std::string desc() const;   // on the player's side
    std::string descAI() const; // on the opponent's
};

class TrainerBuffDescDataManager : public DataManager<TrainerBuffDescData> {
    BINARY_TABLE_MANAGER(TrainerBuffDescDataManager)
};
