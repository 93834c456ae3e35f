#pragma once
#include "localserver/Call.h"

// Since yesterday he is in no faction, or in one where little happens: the game leads him to a livelier one.
bool MissesCompany(Call& call);

// His faction shows the player the door. None of the people do so by themselves: LocalServer::Let.
void PutOut(Call& call);
