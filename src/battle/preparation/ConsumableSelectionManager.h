#pragma once
#include <string>

// What the player takes along into battles: up to three consumables, an empty text for a free place. The choice that was confirmed
// last is kept, and comes back when the places are filled anew.
class ConsumableSelectionManager {
public:
    static constexpr int kPlaces = 3;

    static void CleanSelectedConsumables();
    static void FillSelectionsToMax(); // with free places
    static void AutoEquipConsumables();
    static void Confirm(); // remembers the present choice
};
