#pragma once
#include <string>

class QuestData;

// What is special about a match, in words for the player. The title is empty for a usual one.
struct MatchRule {
    std::string title, text;
};
MatchRule FindMatchRule(const QuestData& quest);
