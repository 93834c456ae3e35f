#pragma once
#include <string>

// One event against the faction boss, as the server describes it.
class BossEventData {
public:
    std::string ID;
    bool IsBattlePhaseLocked = false;
};
