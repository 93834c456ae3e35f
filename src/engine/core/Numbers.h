#pragma once
#include "engine/core/Errors.h"

#include <cmath>
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>
#include <type_traits>

// Numbers in texts, always in the invariant form: "." before the fraction, whatever the player's language is.

// Blanks around, a sign, digits; real numbers also take "," between the digits, a fraction and an exponent.
// Throws FormatError, or OverflowError when the number does not fit. For int8_t to uint64_t, float and double.
template <class T>
T ParseNumber(std::string_view text);
// The same without errors: `number` is 0 when the text is no such number.
template <class T>
bool TryParseNumber(std::string_view text, T& number);

// At most 7 (float) or 15 (double) significant digits, without trailing zeros.
std::string NumberText(float value);
std::string NumberText(double value);
template <class T>
    requires std::is_integral_v<T>
std::string NumberText(T value)
{
    return std::to_string(value);
}

// With a pattern: "N0" 1,234,568; "N2" 1,234,567.80; "F1" 0.5; "D2" 05; "X2" 0F; "P0" 45 %; or places such as
// "00", "#.##", "0.###", "0,0". Halves are rounded away from zero. An unknown pattern throws FormatError.
std::string NumberText(float value, std::string_view pattern);
std::string NumberText(double value, std::string_view pattern);
std::string NumberText(int64_t value, std::string_view pattern);
std::string NumberText(uint64_t value, std::string_view pattern);
template <class T>
    requires std::is_integral_v<T>
std::string NumberText(T value, std::string_view pattern)
{
    return NumberText(static_cast<std::conditional_t<std::is_signed_v<T>, int64_t, uint64_t>>(value), pattern);
}

// Rounding by name. `digits` are places after the point.
double RoundHalfEven(double value, int digits = 0);                         // 2.5 is 2, 3.5 is 4
double RoundHalfAway(double value, int digits = 0);                         // 2.5 is 3, -2.5 is -3
inline double RoundHalfUp(double value) { return std::floor(value + 0.5); } // 2.5 is 3, -2.5 is -2

// A computed number as a whole one: the fraction is dropped, what is out of range becomes the nearest limit,
// and what is no number becomes 0.
template <class T>
    requires std::is_integral_v<T>
T Saturate(double value)
{
    using Limits = std::numeric_limits<T>;
    if (std::isnan(value)) return 0;
    if (value <= static_cast<double>(Limits::min())) return Limits::min();
    if (value >= static_cast<double>(Limits::max())) return Limits::max();
    return static_cast<T>(value);
}
inline int ToInt(double value) { return Saturate<int>(value); }
