#pragma once
#include "engine/system/Services.h"

// A product of the platform's store, with its price as the player reads it.
class ZQXIAPProduct {
public:
    explicit ZQXIAPProduct(const PurchaseStore::Product& product, int cents = 0);

    const std::string& introductoryPriceFormatted() const { return m_introductoryPrice; } // empty without one
    int MinorUnits() const;                                                               // the price in the smallest coins of its currency

    // While a payment for it is open, nobody can pay again, and its button says so in place of the price. Empty: none is.
    bool SetOpenPayment(const std::string& words) // whether that is news
    {
        const std::string& shown = words.empty() ? m_price : words;
        return std::exchange(priceFormatted, shown) != shown;
    }
    void Update(const ZQXIAPProduct& fresh) // an open payment stays, and is no news: whoever hears of news asks for products again
    {
        const std::string open = HasOpenPayment() ? priceFormatted : "";
        *this = fresh;
        SetOpenPayment(open);
    }
    bool HasOpenPayment() const { return priceFormatted != m_price; }
    const std::string& Price() const { return m_price; } // for sentences

    std::string productId, title, description, currencyCode;
    std::string priceFormatted; // for its button
    float localizedPrice = 0;
    int priceInCentsUsd = 0;

private:
    std::string m_price, m_introductoryPrice;
};
