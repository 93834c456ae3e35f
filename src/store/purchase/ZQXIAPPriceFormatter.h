#pragma once
#include <string>
#include <string_view>

// Rewrites the price texts of the platform's store ("US$ 4.99") as the game's language writes prices.
class ZQXIAPPriceFormatter {
public:
    // Without a currency symbol on just one side of the number the text stays as it is.
    static std::string changePriceFormat(std::string_view price); // stays as it is in English, too
    static std::string changePriceFormat(std::string_view price, std::string_view format);
    static bool isPriceFormatValid(std::string_view format); // has "<symbol>" and "<price>"
    static std::string getCurrencySymboy(std::string_view price);
    static std::string SetPriceFormat(std::string_view oldPrice, std::string_view number); // with the symbol of the old one
};
