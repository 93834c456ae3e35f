#pragma once

// One event against the faction boss, as the server describes it.
class BossEventData {
public:
    bool IsBattlePhaseLocked = false;
};
