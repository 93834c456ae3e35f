#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

class GrabBagOpenData;
class RewardEntry;

// What came out of bags, on its way to the screen. The entries that go in are never changed.
namespace GrabBagRewards {

using Rewards = List<Ptr<RewardEntry>>;

Ptr<RewardEntry> GrabBagOpenDataToRewardEntry(const GrabBagOpenData& item);
// For many bags at once: posters, belts and runes go to the end, and what is alike among them is shown once.
// The amount of a training poster is its points afterwards.
Rewards Compact(const Rewards& rewards);
Rewards SumUp(const Rewards& rewards); // money, whistles, shards and the like are told once, with all of their amount
// Money, superstars, skins, training posters, the rest. Second posters of a superstar become one entry, whose amount is their shards.
Rewards SortSummaryRewarded(const Rewards& rewards);

} // namespace GrabBagRewards
