#pragma once
#include "engine/core/NotBuilt.h"
#include "engine/core/Value.h"

// The flags that a player flies, and what they bring.
class FlagManager {
public:
    explicit FlagManager(const Value& flags) { NOT_BUILT(); }

    static inline int currentUpgradeFlagToLevel = 0; // of the upgrade that was asked for, until it is reported
};
