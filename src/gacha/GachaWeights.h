#pragma once
#include "engine/core/NotBuilt.h"

// The weights by which gachas and quests choose.
struct GachaWeights {
    static void Rebuild() { NOT_BUILT(); } // aside, then swapped in
};
