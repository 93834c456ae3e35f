#pragma once
#include "engine/core/Ptr.h"

#include <cstdint>

class RewardEntry;

// What a reward is for this player: the poster of a superstar whom it can't lift any more comes as his shards. All else is what it is.
Ptr<RewardEntry> AsReceived(const Ptr<RewardEntry>& reward);

// How many there are of it. Training posters are counted by their points, which are all that remains of them.
int64_t AmountReceived(const RewardEntry& reward);
