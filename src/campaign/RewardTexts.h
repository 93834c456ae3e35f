#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include <string>

class RewardEntry;

// What a player gets, as the tables of leagues and ranks write it: "SoftCurrency:500". Without the colon it is one.
using RewardTexts = List<std::string>;

struct RewardText {
    std::string id;
    int amount = 1;
};
RewardText ReadRewardText(std::string_view text);
List<Ptr<RewardEntry>> GenerateRewards(const RewardTexts& texts);
