#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

class RewardEntry;

// What the daily claim will bring, as far as the game knows, until the server has answered.
namespace DailyClaim {

using Rewards = Map<std::string, Ptr<RewardEntry>>; // by item

constexpr const char *kPending = "PENDING_CLAIM_REWARD", // preferences; this one: a claim was begun and not handed over yet
    *kCached = "DAILY_CLAIM_REWARDS_CACHED", *kCachedAt = "DAILY_CLAIM_REWARDS_TIMESTAMP";

List<Ptr<RewardEntry>> Preview();
bool BringsMissions();                                 // their milestones are among it
List<Ptr<RewardEntry>> Read(const Value& texts);       // "SoftCurrency:500"; packs of posters count as so many single ones
Rewards Merged(const List<Ptr<RewardEntry>>& rewards); // one entry for each item

// Today's as the server has listed them; none on another day, or when that was never kept.
Value CachedToday();
void Cache(const Value& texts, int64_t time);

bool IsClaimedToday();
void CountToday();                // as the server does with each gift of the day
int StreakWithToday(bool claims); // days in a row, as the server will count them once today's is claimed
int64_t SecondsToNext();

// Where the rewards come from, a line each. What the next league adds is grey.
std::string Sources();

} // namespace DailyClaim
