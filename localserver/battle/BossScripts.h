#pragma once
#include "localserver/battle/BossBattle.h"

namespace BattleServer {

// What a move of the boss costs all players just now. `script` is the row of its script.
int DamageOfBossMove(BossBattle& battle, const Record& script);
bool IsGrowingWithPlayers(const Record& script); // with their gems or meters, so that they want to see it coming
// All else that it does, after the blow.
void DoBossMove(BossBattle& battle, const std::string& move, const Record& script);

} // namespace BattleServer
