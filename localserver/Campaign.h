#pragma once
#include "localserver/Call.h"

// The quests that the player has won at a difficulty, each with its stars.
Value DoneQuests(const Call& call, int64_t difficulty);

// The same by quest line and difficulty, as the game reads which quests a ticket may clear: {"Main": {"normal": {"Q_1": 3}}}.
// With a quest only that one.
Value ArchiveOf(const Call& call, const std::string& quest = "", int64_t difficulty = 0);
