#include "store/purchase/ZQXIAPPriceFormatter.h"

#include "core/Language.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"

#include <optional>

static constexpr const char* kSymbol = "<symbol>";
static constexpr const char* kPrice = "<price>";
static std::string OwnFormat() { return ZQXLocalization::Get("!!STORE_PRICE_FORMAT"); }

// Platforms put no-break spaces, wide and narrow, between symbol and number.
static std::string TrimPrice(std::string_view text)
{
    return std::string(Trim(ReplaceAll(ReplaceAll(text, "\u00A0", " "), "\u202F", " ")));
}

struct PriceParts {
    std::string symbol, number;
};

// None when there is a second number: one that is grouped with blanks is better left alone.
static std::optional<PriceParts> TakeApart(std::string_view price)
{
    constexpr const char* kNumber = "0123456789.,";
    const std::string text = TrimPrice(price);
    const size_t start = text.find_first_of(kNumber);
    if (start == text.npos) return std::nullopt;
    const size_t end = std::min(text.find_first_not_of(kNumber, start), text.size());
    const std::string before = TrimPrice(text.substr(0, start)), after = TrimPrice(text.substr(end));
    if (before.empty() == after.empty() || after.find_first_of(kNumber) != after.npos) return std::nullopt;
    return PriceParts{before.empty() ? after : before, text.substr(start, end - start)};
}

static std::string Put(std::string_view format, std::string_view symbol, std::string_view number)
{
    return ReplaceAll(ReplaceAll(format, kSymbol, symbol), kPrice, number);
}

bool ZQXIAPPriceFormatter::isPriceFormatValid(std::string_view format)
{
    return format.find(kSymbol) != format.npos && format.find(kPrice) != format.npos;
}

std::string ZQXIAPPriceFormatter::changePriceFormat(std::string_view price)
{
    return Language::CurrentLanguage() == LanguageCode::EN ? std::string(price) : changePriceFormat(price, OwnFormat());
}

std::string ZQXIAPPriceFormatter::changePriceFormat(std::string_view price, std::string_view format)
{
    const std::optional<PriceParts> parts = isPriceFormatValid(format) ? TakeApart(price) : std::nullopt;
    return parts ? Put(format, parts->symbol, parts->number) : std::string(price);
}

std::string ZQXIAPPriceFormatter::getCurrencySymboy(std::string_view price)
{
    const std::optional<PriceParts> parts = TakeApart(price);
    return parts ? parts->symbol : "";
}

std::string ZQXIAPPriceFormatter::SetPriceFormat(std::string_view oldPrice, std::string_view number)
{
    const std::string format = OwnFormat();
    const std::optional<PriceParts> parts = isPriceFormatValid(format) ? TakeApart(oldPrice) : std::nullopt;
    return parts ? Put(format, parts->symbol, number) : std::string(number);
}
