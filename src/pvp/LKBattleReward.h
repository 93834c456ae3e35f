#pragma once

// What a battle against another player has brought.
class LKBattleReward {
public:
    int eloDelta = 0, elo = 0;
    int opponentEloDelta = 0, opponentElo = 0;
    int xp = 0;
    int vscDelta = 0; // versus coins
    int extraHealth = 0;
};
