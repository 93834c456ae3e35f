#pragma once
#include "engine/core/NotBuilt.h"

// The SDK's configuration, from the files that the game ships.
class CommonConfig {
public:
    static void GetConfig(bool reload) { NOT_BUILT(); }
};
