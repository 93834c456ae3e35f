#pragma once
#include "engine/core/Ptr.h"

#include <string>

class QuestData;

// What is special about a match, in words for the player. The title is empty for a usual one.
struct MatchRule {
    std::string title, text;
};
MatchRule FindMatchRule(const QuestData& quest);

int StarsWonIn(const Ptr<QuestData>& quest, int difficulty); // 0 before the first victory; tours have their own record of it
