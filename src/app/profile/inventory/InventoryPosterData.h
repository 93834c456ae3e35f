#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "superstars/Enums.h"
#include "superstars/Forward.h"

#include <optional>
#include <string>

// A poster that the player can use: to fuse a superstar, or for the training points of a colour.
class InventoryPosterData {
public:
    // Those that fuse come first, in the order of the roster, then the colours.
    static List<Ptr<InventoryPosterData>> GetAvailablePosters();

    const std::string& name() const;
    GemType abilityColor() const;
    int rarity() const;
    std::string id() const;

    Ptr<PosterData> poster;
    Ptr<WrestlerItem> wrestler; // the owned one that fuses, or whom a reward would recruit
    int tp = 0;
    bool isFuse = false;
    PosterUsageType posterUsageType = PosterUsageType::New;
    int amount = 0;

private:
    mutable std::optional<std::string> m_name;
};
