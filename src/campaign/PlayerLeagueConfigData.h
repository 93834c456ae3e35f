#pragma once
#include "engine/core/NotBuilt.h"

// At which league levels features open.
class PlayerLeagueConfigData {
public:
    static int UnlockMentorLeague()
    {
        NOT_BUILT();
        return 0;
    }
};
