#pragma once
#include <array>

// The numbers through which a count of shards rises to its new balance, the last of which it is.
std::array<int, 5> ShardSteps(int balance, int gained);
