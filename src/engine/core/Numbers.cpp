#include "engine/core/Numbers.h"

#include <charconv>
#include <cstring>

namespace {

enum class Result { Fine, BadFormat, OutOfRange };

bool IsBlank(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }
bool IsDigit(char c) { return c >= '0' && c <= '9'; }

std::string_view Trimmed(std::string_view text)
{
    while (!text.empty() && IsBlank(text.front())) text.remove_prefix(1);
    while (!text.empty() && (IsBlank(text.back()) || text.back() == '\0')) text.remove_suffix(1);
    return text;
}

template <class T>
Result ReadWhole(std::string_view text, T& number)
{
    text = Trimmed(text);
    bool negative = false;
    if (!text.empty() && (text[0] == '+' || text[0] == '-')) {
        negative = text[0] == '-';
        text.remove_prefix(1);
    }
    if (text.empty()) return Result::BadFormat;
    // The digits are read as a positive number and the sign is set last: "-0" is a fine unsigned number.
    uint64_t size = 0;
    bool fits = true;
    for (char c : text) {
        if (!IsDigit(c)) return Result::BadFormat;
        fits = fits && !__builtin_mul_overflow(size, uint64_t{10}, &size) && !__builtin_add_overflow(size, uint64_t(c - '0'), &size);
    }
    uint64_t limit = static_cast<uint64_t>(std::numeric_limits<T>::max());
    if (negative) limit = std::is_signed_v<T> ? limit + 1 : 0;
    if (!fits || size > limit) return Result::OutOfRange;
    number = static_cast<T>(negative ? 0 - size : size);
    return Result::Fine;
}

template <class T>
Result ReadReal(std::string_view text, T& number)
{
    text = Trimmed(text);
    // from_chars knows no "+" and no separators between thousands, so a clean copy is made when there are any.
    std::string clean;
    if (text.find_first_of("+,") != text.npos) {
        bool fraction = false;
        for (size_t i = 0; i < text.size(); ++i) {
            fraction = fraction || text[i] == '.' || text[i] == 'e' || text[i] == 'E';
            if (text[i] == '+' && i == 0) continue;
            if (text[i] == ',' && !fraction && i > 0 && IsDigit(text[i - 1])) continue;
            if (text[i] == ',' && !fraction && i > 0 && text[i - 1] == ',') continue;
            clean += text[i];
        }
        if (clean.starts_with('-') && text.starts_with('+')) return Result::BadFormat;
        text = clean;
    }
    const size_t first = text.starts_with('-');
    if (text.size() <= first || !(IsDigit(text[first]) || text[first] == '.')) return Result::BadFormat; // not "inf", not "nan"
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error == std::errc::invalid_argument || end != text.data() + text.size()) return Result::BadFormat;
    if (error == std::errc::result_out_of_range) {
        // Too small is 0, only too large is an error.
        const size_t exponent = text.find_first_of("eE");
        const bool small =
            exponent != text.npos ? text.substr(exponent + 1).starts_with('-') : text.substr(first).starts_with('0') || text[first] == '.';
        if (!small) return Result::OutOfRange;
        number = 0;
    }
    return Result::Fine;
}

template <class T>
Result Read(std::string_view text, T& number)
{
    if constexpr (std::is_integral_v<T>) return ReadWhole(text, number);
    else return ReadReal(text, number);
}

template <class T>
std::string GeneralText(T value, int precision)
{
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    if (value == 0) return "0";

    char buffer[40];
    const auto end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::scientific, precision - 1).ptr;
    const std::string_view text(buffer, end - buffer);
    const size_t mark = text.find('e');
    int exponent = 0;
    std::from_chars(text.data() + mark + (text[mark + 1] == '+' ? 2 : 1), end, exponent);
    std::string digits;
    for (char c : text.substr(0, mark)) {
        if (IsDigit(c)) digits += c;
    }
    digits.erase(digits.find_last_not_of('0') + 1);

    std::string result = value < 0 ? "-" : "";
    const int count = static_cast<int>(digits.size());
    if (exponent >= precision || exponent < -5) {
        result += digits[0];
        if (count > 1) result += '.' + digits.substr(1);
        const int size = std::abs(exponent);
        return result + (exponent < 0 ? "E-" : "E+") + (size < 10 ? "0" : "") + std::to_string(size);
    }
    if (exponent < 0) return result + "0." + std::string(-exponent - 1, '0') + digits;
    if (count <= exponent + 1) return result + digits + std::string(exponent + 1 - count, '0');
    return result + digits.substr(0, exponent + 1) + '.' + digits.substr(exponent + 1);
}

double Scaled(double value, int digits, double (*round)(double))
{
    if (digits == 0 || !std::isfinite(value) || std::abs(value) >= 1e16) return round(value);
    const double scale = std::pow(10.0, digits);
    return round(value * scale) / scale;
}

} // namespace

template <class T>
T ParseNumber(std::string_view text)
{
    T number = 0;
    switch (Read(text, number)) {
    case Result::Fine: break;
    case Result::BadFormat: throw FormatError("not a number: \"" + std::string(text.substr(0, 40)) + '"');
    case Result::OutOfRange: throw OverflowError("number out of range: " + std::string(text.substr(0, 40)));
    }
    return number;
}

template <class T>
bool TryParseNumber(std::string_view text, T& number)
{
    number = 0;
    if (Read(text, number) == Result::Fine) return true;
    number = 0;
    return false;
}

#define FOR_NUMBER(T)                                                                                                                      \
    template T ParseNumber<T>(std::string_view);                                                                                           \
    template bool TryParseNumber<T>(std::string_view, T&);
FOR_NUMBER(int8_t)
FOR_NUMBER(uint8_t) FOR_NUMBER(int16_t) FOR_NUMBER(uint16_t) FOR_NUMBER(int32_t) FOR_NUMBER(uint32_t) FOR_NUMBER(int64_t)
    FOR_NUMBER(uint64_t) FOR_NUMBER(float) FOR_NUMBER(double)
#undef FOR_NUMBER

        std::string NumberText(float value)
{
    return GeneralText(value, 7);
}
std::string NumberText(double value) { return GeneralText(value, 15); }

double RoundHalfEven(double value, int digits)
{
    return Scaled(value, digits, [](double v) { return std::nearbyint(v); });
}

double RoundHalfAway(double value, int digits)
{
    return Scaled(value, digits, [](double v) { return std::round(v); });
}
