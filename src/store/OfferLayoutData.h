#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

// How much of a row of the store an offer takes.
ENUM(CombinationType, Banner = 0, Single3, Single2, Combo, BigBanner)

// A heading of the store, with what stands below it.
class OfferSectionData {
public:
    std::string ID;
    List<std::string> PurchaseableBagIDs;
};

// What the tile of an offer looks like.
class OfferDisplayData {
public:
    std::string ID;
};

template <class Row>
class OfferLayoutTable {
public:
    static OfferLayoutTable& Instance()
    {
        static OfferLayoutTable table;
        return table;
    }
    Ptr<Row> GetData(std::string_view id)
    {
        NOT_BUILT();
        return nullptr;
    }
};
using OfferSectionDataManager = OfferLayoutTable<OfferSectionData>;
using OfferDisplayDataManager = OfferLayoutTable<OfferDisplayData>;
