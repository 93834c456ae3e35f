#pragma once
#include "engine/core/Value.h"

// A colour that a faction may buy. None are on sale.
struct AllianceColorData {
    void LoadFromDict(const Value& color);

    std::string colorHex = "000000", colorName = "Black";
    int colorCost = 0;
};
