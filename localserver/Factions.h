#pragma once
#include "localserver/Call.h"

// Since yesterday he is in no faction, or in one where little happens: the game leads him to a livelier one.
bool MissesCompany(Call& call);
