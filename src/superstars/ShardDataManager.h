#pragma once
#include "engine/core/NotBuilt.h"
#include "superstars/Forward.h"

// Shards of superstars that the player doesn't own yet; those of owned ones are the superstar's own.
class ShardDataManager {
public:
    static int GetShardAmount(const SSGroupData& group)
    {
        NOT_BUILT();
        return 0;
    }
};
