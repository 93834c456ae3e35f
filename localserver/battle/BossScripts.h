#pragma once
#include "localserver/battle/BossBattle.h"

#include <functional>

namespace BattleServer {

// What a move of the boss does beside its animation.
struct BossDeed {
    int damage = 0; // to all
    std::function<void(Frame&)> tell;
};
// `script` is the row of its script. One that is not known does nothing.
BossDeed PerformBossMove(BossBattle& battle, const std::string& move, const Record& script);

} // namespace BattleServer
