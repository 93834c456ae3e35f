#pragma once
#include "localserver/Call.h"

// The quests that the player has won at a difficulty, each with its stars.
Value DoneQuests(const Call& call, int64_t difficulty);
