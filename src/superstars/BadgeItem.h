#pragma once
#include "battle/rules/ParamValue.h"
#include "engine/core/Map.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"
#include "superstars/Enums.h"

// A badge as a superstar wears it; its effects improve stats, gem weights or move energy.
class BadgeItem {
public:
    ENUM_IN_CLASS(ScriptType, None = 0, WrestlerStat, GemWeight, Energy)
    BadgeItem(std::string_view id, int level) : BadgeLevel(level) { NOT_BUILT(); }

    int BadgeLevel = 0;

    // The bonus of all effects on a superstar's stat.
    float GetStatBonus(WrestlerStat stat) const
    {
        NOT_BUILT();
        return 0;
    }
};
