#pragma once
#include "engine/core/Reset.h"

// Flags between a request and its answer, where the answer alone doesn't tell.
class LRGlobals {
public:
    static inline bool CREATING_ALLIANCE = false; // the faction that comes next is newly made
    static inline bool JOINING_ALLIANCE = false;  // or newly joined

private:
    static inline const OnReload s_reset{[] { CREATING_ALLIANCE = JOINING_ALLIANCE = false; }};
};
