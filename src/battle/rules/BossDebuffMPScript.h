#pragma once
#include <string>

// What a boss's move did to the cost of one of the player's.
class BossDebuffMPScript {
public:
    std::string ID;
    int debuffMPAmount = 0;
    bool debuffMPRemovable = false;
    int debuffMPDuration = 0; // turns
    std::string debuffMPId;   // of the boss's move, which names the message
};
