#pragma once
#include "localserver/Call.h"

// What a match adds for those who fight with a contest's superstars: items, of which each is worth a point.
struct ContestBonus {
    ValueList rewards;           // records as JSON
    Value progress = ValueMap(); // of the contests, as the results of a match tell it
};
// `superstars`: "SS_101;SS_117"; `bonus`: "SoftCurrency:20". `team`: those who have fought, by their short ids.
ContestBonus PayContestBonus(
    Call& call, const std::string& contest, const std::string& superstars, const std::string& bonus, const ValueList& team);
