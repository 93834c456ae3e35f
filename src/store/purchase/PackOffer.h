#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <optional>
#include <string>

class StoreData;
class ZQXIAPProduct;

// A package of a currency as the shop shows it. One that stands in for another is compared with it: more for the same price is a sale,
// the same for less a discount.
class PackOffer {
public:
    // Those of the products that the currency store sells now, in their order.
    static List<PackOffer> ForSale(const List<Ptr<ZQXIAPProduct>>& products);

    int GetCurrencyCount() const { return sale ? saleCount : currencyCount; }
    bool IsReduced() const { return sale || discount; }
    int64_t SecondsLeft() const; // of the sale; 0 when it is over
    bool HasEnded() const { return IsReduced() && saleEndDate && SecondsLeft() <= 0; }
    std::string TimeLeftText() const; // "26:03:04"; empty without an end

    std::string packageID, packageImageFilename, productID, packageName, formattedPrice, formattedReplacedPrice;
    int currencyCount = 0, saleCount = 0;   // before the sale, and now
    int mPriceInUSD = 0, replacedPrice = 0; // cents
    bool sale = false, discount = false;
    std::optional<DateTime> saleEndDate;
    Ptr<ZQXIAPProduct> itemData;
};
