#pragma once
#include "engine/core/Value.h"
#include "ui/stack/UIScreen.h"

// Gives the player the free superstar of a contest: as a recruit, a poster or shards.
class R44ShardAnim {
public:
    static void ShowClaimFreeSS(int status, const Value& reward);
};
