#pragma once
#include "engine/core/Value.h"

class RewardEntry;

// How the campaign's rewards were earned. Without a match there is no experience in the server's list.
enum class PVERewardSource {
    Match,
    Ambush,    // a quest cleared with a ticket
    AutoClear, // the same in a book of the server
};

// Both fill RewardManager::mQuestRewards from a list of the server, and tell onUseAmbush when there was no match.
// Rewards are JSON texts in it. What is missing or cannot be read is left out.

// [loot..., experience, guaranteed reward]
void ParsePVERewards(ValueList list, PVERewardSource source);
// [loot..., the enforcers' share of the currency, currency, experience, one-time rewards..., how many of those]
void ParsePVERewardsR46(ValueList list, PVERewardSource source);

// "HardCurrency:100,Token_Red:5". An item without an amount is left out.
List<Ptr<RewardEntry>> ParseLeaderboardRewards(std::string_view text);
