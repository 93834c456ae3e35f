#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

// How much of a row of the store an offer takes.
ENUM(CombinationType, Banner = 0, Single3, Single2, Combo, BigBanner)

// What the tile of an offer looks like.
class OfferDisplayData {
public:
    std::string ID;
};

class OfferDisplayDataManager {
public:
    static OfferDisplayDataManager& Instance()
    {
        static OfferDisplayDataManager instance;
        return instance;
    }
    Ptr<OfferDisplayData> GetData(std::string_view id)
    {
        NOT_BUILT();
        return nullptr;
    }
};
