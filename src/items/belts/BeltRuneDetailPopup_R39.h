#pragma once
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

class RewardEntry;

// Tells all about a belt or a rune.
class BeltRuneDetailPopup_R39 {
public:
    static void OpenBeltRuneDetailPopup(const Ptr<RewardEntry>&) { NOT_BUILT(); }
};
