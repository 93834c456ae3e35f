#pragma once
#include "engine/core/Ptr.h"

#include <string>

class GrabBagData;
class GrabBagPurchasableData;

// A bag as it is offered to the player.
class GrabBag {
public:
    GrabBag() = default;
    GrabBag(const Ptr<GrabBagData>& row, bool paidWithToken);

    void Populate(const std::string& id, Ptr<GrabBagData> row, int count);
    void Populate(const GrabBagPurchasableData& offer); // its times become those of the row, for everybody

    void SetStock(int stock) { Stock = stock < 0 ? 0 : stock; }
    void AddStock(int count) { SetStock(Stock + count); }
    void RemoveStock(int count) { SetStock(Stock - count); }
    int TimeLeft() const; // seconds; 0 also for one without an end

    std::string ID;
    Ptr<GrabBagData> Data; // none when the table lacks it
    int Stock = 0;
    bool useToken = false; // opened with a bag token, not bought
};
