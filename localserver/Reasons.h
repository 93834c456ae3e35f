#pragma once
#include "localserver/Call.h"

// Why a request changes what the player owns, for the game's reports: {"type", "desc", "id", "extra": {"context", ...}}.
Value ReasonOf(const Call& call);
// The game itself reports this change of an amount.
bool IsTold(const Call& call, int64_t change);
