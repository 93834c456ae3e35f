#pragma once
#include "engine/core/Value.h"

// What a mentor adds to the reward of a superstar: an item, or "score".
struct MentorBonus {
    std::string superstar, item;
    int amount = 0;
};
List<MentorBonus> ReadMentorBonuses(const Value& record); // without those of nothing

// What the server promised when the match began, until its results use it up.
struct StartedMatch {
    Value cssRewardDataStartMatch_R44, cssRewardDataStartMatch_R48, rbeProgressDataStartMatch_R48;
    List<MentorBonus> cssMentorRewardLst;
};
StartedMatch& StartOfMatch();

// From the messages with which the server answers the request for a battle. What an abandoned battle has left is dropped first.
void ReadStartOfMatch(const Value& messages);
