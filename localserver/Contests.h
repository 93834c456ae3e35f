#pragma once
#include "localserver/Call.h"

// What a match adds for those who fight with a contest's superstars: items, of which each is worth a point.
struct ContestBonus {
    ValueList rewards;           // records as JSON
    Value progress = ValueMap(); // of the contests, as the results of a match tell it
};
// `contests`: ids of some that follow each other, "Contest_2024-03-04;Contest_2024-03-11": the one that runs pays.
// `superstars`: "SS_101;SS_117"; `bonus`: "SoftCurrency:20". `team`: those who have fought, by their short ids.
ContestBonus PayContestBonus(
    Call& call, const std::string& contests, const std::string& superstars, const std::string& bonus, const ValueList& team);

// The same for a quest, by its row: each contest pays it once in a place, such as the quest's difficulty.
ContestBonus PayContestBonusOfQuest(Call& call, const Value& quest, const std::string& place, const ValueList& team);
// When those contests that run have paid it there: Unix seconds, by contest.
Value PaidContestBonuses(const Call& call, const Value& quest, const std::string& place);
int64_t ContestBonusTime(const Call& call, const Value& quest, int64_t difficulty); // on the campaign's map; -1: not yet
