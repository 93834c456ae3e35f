#pragma once
#include "engine/system/Services.h"

// A product of the platform's store, with its price as the player reads it.
class ZQXIAPProduct {
public:
    explicit ZQXIAPProduct(const PurchaseStore::Product& product, int cents = 0);

    const std::string& introductoryPriceFormatted() const { return m_introductoryPrice; } // empty without one
    int MinorUnits() const;                                                               // the price in the smallest coins of its currency

    std::string productId, title, description, priceFormatted, currencyCode;
    float localizedPrice = 0;
    int priceInCentsUsd = 0;

private:
    std::string m_introductoryPrice;
};
