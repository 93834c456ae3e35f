#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Ref.h"

class CurrencyData;

// What a flag or slot costs, beside what the player has: "120/200".
class FlagCosts {
public:
    // Each place has an "Icon" and a "Val"; those that are left over hide.
    static void Show(const List<Ref<SceneObject>>& places, const List<Ptr<CurrencyData>>& currencies, const List<int>& amounts);
    // The tutorial gives what its purchases take.
    static void GiveMissing(const List<Ptr<CurrencyData>>& currencies, const List<int>& amounts);
};
