/*
 * Reads numbers from text and writes them back without any locale. Parsing goes through Read,
 * which picks the whole or real reader by type and answers with a Result; ParseNumber turns a bad
 * one into an exception, TryParseNumber into false and 0. Writing first makes a Decimal, so that
 * rounding and percent work on decimal digits instead of binary fractions, and GeneralText or
 * PatternText then lays the digits out. Hexadecimal patterns skip Decimal and work on the bits.
 */
#include "engine/core/Numbers.h"

#include <algorithm>
#include <charconv>
#include <iterator>

namespace {

constexpr int kFloatDigits = 7, kDoubleDigits = 15, kWholeDigits = 20; // significant ones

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
    // The loop goes on after an overflow, so that a wrong character further on still gives
    // BadFormat rather than OutOfRange.
    for (char c : text) {
        if (!IsDigit(c)) return Result::BadFormat;
        fits = fits && !__builtin_mul_overflow(size, uint64_t{10}, &size) && !__builtin_add_overflow(size, uint64_t(c - '0'), &size);
    }
    uint64_t limit = static_cast<uint64_t>(std::numeric_limits<T>::max());
    // For int8_t the limit is 127, or 128 after a minus. For an unsigned type a minus leaves only
    // 0, so "-1" is out of range.
    if (negative) limit = std::is_signed_v<T> ? limit + 1 : 0;
    if (!fits || size > limit) return Result::OutOfRange;
    // Unsigned subtraction wraps: for "-128" the low byte of 0 - 128 is 0x80, which is -128 as
    // int8_t.
    number = static_cast<T>(negative ? 0 - size : size);
    return Result::Fine;
}

template <class T>
Result ReadReal(std::string_view text, T& number)
{
    text = Trimmed(text);
    // from_chars takes a minus but no plus. "+-5" keeps its plus and so fails the check below.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    // Stands outside the block because text may become a view of it.
    std::string clean;
    if (const size_t comma = text.find(','); comma != text.npos && comma > 0 && IsDigit(text[comma - 1])) {
        clean = text;
        // Commas go only from the part before the point or exponent: "1,234.5" becomes "1234.5",
        // while "1.5,0" keeps its comma and is refused, since from_chars stops there.
        const auto point = clean.begin() + static_cast<long>(std::min(clean.find_first_of(".eE"), clean.size()));
        clean.erase(std::remove(clean.begin(), point, ','), point);
        text = clean;
    }
    const size_t first = text.starts_with('-');
    if (text.size() <= first || !(IsDigit(text[first]) || text[first] == '.')) return Result::BadFormat; // not "inf", not "nan"
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error == std::errc::invalid_argument || end != text.data() + text.size()) return Result::BadFormat;
    if (error == std::errc::result_out_of_range) {
        // Too small is 0, only too large is an error.
        const size_t exponent = text.find_first_of("eE");
        // from_chars reports too small and too large alike, so the spelling decides: "1e-400" is
        // small by its exponent, "1e400" is not.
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

// A number as players read it: its significant digits, and how many of them stand before the point.
struct Decimal {
    bool negative = false;
    std::string digits; // without zeros at either end; none for 0
    // How many digits stand before the point: 12.5 is "125" with 2, 1200 is "12" with 4, 0.05 is
    // "5" with -1.
    int point = 0;
    const char* unreadable = nullptr; // what stands for a value that is no number

    explicit Decimal(float value) : Decimal(value, kFloatDigits) {}
    explicit Decimal(double value) : Decimal(value, kDoubleDigits) {}
    // Negating as unsigned also works for the lowest int64_t, whose positive twin does not fit the
    // type.
    explicit Decimal(int64_t value) : Decimal(value < 0 ? 0 - static_cast<uint64_t>(value) : static_cast<uint64_t>(value))
    {
        negative = value < 0;
    }
    explicit Decimal(uint64_t value) : digits(std::to_string(value)), point(static_cast<int>(digits.size())) { Strip(); }

    // Keeps so many digits after the point, halves away from zero.
    void Round(int places)
    {
        // The index of the first digit to drop. 0.05 at 0 places gives -1: the deciding digit is a
        // 0 that is not stored, so nothing is rounded up.
        const int kept = point + places;
        if (kept >= static_cast<int>(digits.size())) return;
        const bool up = kept >= 0 && digits[kept] >= '5';
        digits.resize(std::max(kept, 0));
        if (up) {
            int i = kept - 1;
            while (i >= 0 && digits[i] == '9') --i;
            // Nines that carry become zeros, which are simply left out: 1.995 at 2 places goes
            // from "199" to "2".
            digits.resize(i + 1);
            if (i >= 0) {
                ++digits[i];
            } else {
                // The kept digits were nines, or none was kept: 9.996 at 2 places becomes "1" with
                // point 2, which is 10.
                digits = "1";
                ++point;
            }
        }
        Strip();
    }

    // Gives back the zeros that are not stored, on either side of the digits.
    char DigitAt(int place) const { return place >= 0 && place < static_cast<int>(digits.size()) ? digits[place] : '0'; }

    // Everything before the point, with at least so many digits.
    std::string Whole(int least, bool grouped) const
    {
        std::string text;
        const int count = std::max(point, least);
        for (int i = 0; i < count; ++i) {
            // Counts from the right: 1234567 gets a comma with 6 and with 3 digits left.
            if (grouped && i > 0 && (count - i) % 3 == 0) text += ',';
            text += DigitAt(point - count + i);
        }
        return text;
    }
    std::string Fraction(int least, int most) const
    {
        std::string text;
        // The digits left after the point, cut at `most` and filled up to `least`: 1234.5 with
        // `least` 2 gives ".50".
        const int count = std::max(least, std::min(most, static_cast<int>(digits.size()) - point));
        for (int i = 0; i < count; ++i) text += DigitAt(point + i);
        return text.empty() ? text : '.' + text;
    }

private:
    template <class T>
    Decimal(T value, int precision) : negative(value < 0)
    {
        if (std::isnan(value)) unreadable = "NaN";
        else if (std::isinf(value)) unreadable = negative ? "-Infinity" : "Infinity";
        if (unreadable || value == 0) return;
        char buffer[40];
        // Scientific form has one digit before its point, so precision - 1 after it makes
        // precision in all. Rounding here turns 0.1f, which is not exactly 0.1, into a 1 followed
        // by zeros.
        const char* end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::scientific, precision - 1).ptr;
        const char* mark = std::find(buffer, const_cast<char*>(end), 'e');
        std::copy_if(static_cast<const char*>(buffer), mark, std::back_inserter(digits), IsDigit);
        // from_chars refuses a plus, so it is skipped. The exponent leaves out the first digit,
        // hence the step up: 1.25e+01 has 2 digits before the point.
        std::from_chars(mark + (mark[1] == '+' ? 2 : 1), end, point);
        ++point;
        Strip();
    }

    void Strip()
    {
        digits.erase(digits.find_last_not_of('0') + 1);
        if (!digits.empty()) return;
        // Zero has one form only, without a sign, so -0.4 rounded to a whole number shows as 0 and
        // not -0.
        point = 0;
        negative = false;
    }
};

std::string GeneralText(const Decimal& value, int precision)
{
    if (value.unreadable) return value.unreadable;
    const std::string sign = value.negative ? "-" : "";
    const int exponent = value.point - 1;
    // Plain from 0.0001 up to `precision` digits before the point, otherwise with an exponent: the
    // float 0.00001 gives 1E-05, 10000000 gives 1E+07.
    if (value.digits.empty() || (exponent < precision && exponent > -5)) return sign + value.Whole(1, false) + value.Fraction(0, 99);
    const std::string size = std::to_string(std::abs(exponent));
    return sign + value.digits[0] + (value.digits.size() > 1 ? "." + value.digits.substr(1) : "") + (exponent < 0 ? "E-" : "E+") +
           (size.size() < 2 ? "0" : "") + size;
}

// Patterns of places: "0" always shows a digit, "#" only one that counts; "," between them groups by thousands.
std::string PlacesText(Decimal value, std::string_view pattern)
{
    int wholeLeast = 0, fractionLeast = 0, fractionMost = 0;
    bool afterPoint = false, grouped = false, percent = false;
    std::string before, after;
    for (size_t i = 0; i < pattern.size(); ++i) {
        const char c = pattern[i];
        // Other characters go before the number until the first place or point is met, and after
        // it from then on. A '#' has to be looked for, since it may leave wholeLeast at 0.
        const bool started = afterPoint || wholeLeast > 0 || (i > 0 && pattern.substr(0, i).find('#') != pattern.npos);
        const bool isPlace = c == '0' || c == '#';
        if (isPlace && afterPoint) {
            ++fractionMost;
            if (c == '0') fractionLeast = fractionMost;
        } else if (isPlace) {
            // A "#" counts only behind a "0": "#,##0" asks for one digit, and Whole shows the
            // further ones if there are any.
            if (c == '0' || wholeLeast > 0) ++wholeLeast;
        } else if (c == '.') {
            afterPoint = true;
        } else if (c == ',') {
            grouped = true;
        } else {
            percent = percent || c == '%';
            (started ? after : before) += c;
        }
    }
    // Times 100 by moving the point, before rounding: 0.456 with "0%" gives 46%. Zero keeps its
    // point at 0, or Whole would show two zeros.
    if (percent && !value.digits.empty()) value.point += 2;
    value.Round(fractionMost);
    return (value.negative ? "-" : "") + before + value.Whole(wholeLeast, grouped) + value.Fraction(fractionLeast, fractionMost) + after;
}

std::string PatternText(Decimal value, std::string_view pattern, int precision)
{
    if (value.unreadable) return value.unreadable;
    if (pattern.empty()) return GeneralText(value, precision);
    int places = -1;
    const char form = pattern[0] & ~0x20; // in upper case
    // A letter alone or with up to two digits is a form. Alone it leaves places at -1, which means
    // none given.
    const bool isForm = pattern[0] >= 'A' && (pattern.size() == 1 || (pattern.size() < 4 && TryParseNumber(pattern.substr(1), places)));
    if (!isForm) return PlacesText(std::move(value), pattern);

    auto fixed = [&](bool grouped) {
        if (places < 0) places = 2;
        // Comes before the sign is read, since it may leave 0 and drop the sign: -0.001 with "F2"
        // is 0.00.
        value.Round(places);
        return (value.negative ? "-" : "") + value.Whole(1, grouped) + value.Fraction(places, places);
    };
    switch (form) {
    case 'N': return fixed(true);
    case 'F': return fixed(false);
    case 'P':
        if (!value.digits.empty()) value.point += 2;
        return fixed(true) + " %";
    case 'D': return (value.negative ? "-" : "") + value.Whole(std::max(places, 1), false);
    case 'G':
    case 'R':
        // Counts significant digits, not places: 1234.5 with "G2" is rounded at -2 places to 1200
        // and comes out as 1.2E+03.
        if (places > 0) value.Round(places - value.point);
        return GeneralText(value, places > 0 ? places : precision);
    default: throw FormatError("unknown number pattern: " + std::string(pattern));
    }
}

// Needs a pattern that is not empty, which IsHex checks. Digits come lowest first and are turned
// round at the end: 15 with "X2" collects "F0" and gives "0F".
std::string HexText(uint64_t value, std::string_view pattern)
{
    unsigned least = 0;
    TryParseNumber(pattern.substr(1, 2), least); // two digits at most, as for all forms
    std::string text;
    for (; value || text.size() < std::max(least, 1u); value /= 16)
        text += (pattern[0] == 'X' ? "0123456789ABCDEF" : "0123456789abcdef")[value % 16];
    std::reverse(text.begin(), text.end());
    return text;
}
bool IsHex(std::string_view pattern) { return !pattern.empty() && (pattern[0] | 0x20) == 'x'; }

double Scaled(double value, int digits, double (*round)(double))
{
    // From 1e16 on a double has no fraction left, and scaling could lose digits or overflow.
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
    // A failed read may have stored something: for a double, "12abc" leaves 12 before the rest is
    // refused.
    number = 0;
    return false;
}

// The templates are defined here and not in the header, so a type without its line would not link.
#define FOR_NUMBER(T) \
    template T ParseNumber<T>(std::string_view); \
    template bool TryParseNumber<T>(std::string_view, T&)
FOR_NUMBER(int8_t);
FOR_NUMBER(int16_t);
FOR_NUMBER(int32_t);
FOR_NUMBER(int64_t);
FOR_NUMBER(uint8_t);
FOR_NUMBER(uint16_t);
FOR_NUMBER(uint32_t);
FOR_NUMBER(uint64_t);
FOR_NUMBER(float);
FOR_NUMBER(double);
#undef FOR_NUMBER

std::string NumberText(float value) { return GeneralText(Decimal(value), kFloatDigits); }
std::string NumberText(double value) { return GeneralText(Decimal(value), kDoubleDigits); }
std::string NumberText(float value, std::string_view pattern) { return PatternText(Decimal(value), pattern, kFloatDigits); }
std::string NumberText(double value, std::string_view pattern) { return PatternText(Decimal(value), pattern, kDoubleDigits); }
std::string NumberText(uint64_t value, std::string_view pattern)
{
    return IsHex(pattern) ? HexText(value, pattern) : PatternText(Decimal(value), pattern, kWholeDigits);
}
std::string NumberText(int64_t value, std::string_view pattern)
{
    // A negative int shows the bits of 32, as it does everywhere else.
    if (IsHex(pattern))
        return HexText(value < 0 && value >= INT32_MIN ? static_cast<uint32_t>(value) : static_cast<uint64_t>(value), pattern);
    return PatternText(Decimal(value), pattern, kWholeDigits);
}

double RoundHalfEven(double value, int digits)
{
    // nearbyint follows the current rounding mode, which is half to even by default.
    return Scaled(value, digits, [](double v) { return std::nearbyint(v); });
}

double RoundHalfAway(double value, int digits)
{
    return Scaled(value, digits, [](double v) { return std::round(v); });
}
