#pragma once
#include <string>

class InventoryItem;

// What stands on the picture of a prize: how many one pull gives, or the points that a training poster is worth.
struct SBGQuantity {
    SBGQuantity(const InventoryItem& item, int perPull);

    std::string text;      // "x5"; empty for superstars and skins
    bool isBelow = false;  // tokens and currencies have it below their picture, all others upon it
    bool hasGround = true; // a plate behind it

    static bool IsConsumable(const InventoryItem& item);
};
