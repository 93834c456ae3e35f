/*
 * Reads table cells into typed values, gives them back as numbers or text, and reckons a parameter
 * between its lowest and highest level.
 */
#include "battle/rules/ParamValue.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

namespace {
// Leaves value alone on failure, so attempts can be chained with || until one fits.
template <class E>
bool ParseName(std::string_view name, ParamValue& value)
{
    std::optional<E> member = Parse<E>(name);
    if (member) value = *member;
    return member.has_value();
}
}

ParamValue ParseParam(std::string_view text)
{
    int number;
    if (TryParseNumber(text, number)) return number;
    std::string_view name = Trim(text);
    ParamValue value;
    // The first enum that knows the name wins: "None" becomes GemType::None, though GemModifier
    // has it too.
    if (ParseName<GemType>(name, value) || ParseName<GemModifier>(name, value) || ParseName<AffectedPlayer>(name, value) ||
        ParseName<GemSelectionType>(name, value))
        return value;
    // The text is kept with its outer spaces; only the name lookup used the trimmed form.
    return std::string(text);
}

std::optional<int> NumberOf(const ParamValue& value)
{
    return std::visit(
        [](const auto& held) -> std::optional<int> {
            using T = std::remove_cvref_t<decltype(held)>;
            // Bools and enums count by their value: true gives 1, GemType::Rainbow 127.
            if constexpr (std::is_same_v<T, float>) return ToInt(held);
            else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) return int(held);
            else return std::nullopt;
        },
        value);
}

std::string TextOf(const ParamValue& value)
{
    return std::visit(
        [](const auto& held) -> std::string {
            using T = std::remove_cvref_t<decltype(held)>;
            // Bool is an arithmetic type as well, so it must be asked for first or it would come
            // out as a figure.
            if constexpr (std::is_same_v<T, bool>) return held ? "True" : "False";
            else if constexpr (std::is_enum_v<T>) return NameOf(held);
            else if constexpr (std::is_arithmetic_v<T>) return NumberText(held);
            else if constexpr (std::is_same_v<T, std::string>) return held;
            else return {};
        },
        value);
}

MinMaxVal::MinMaxVal(ParamValue lowest, ParamValue highest) : m_minVal(std::move(lowest)), m_maxVal(std::move(highest))
{
    // Reads the members, as the arguments have been moved from by now.
    if (const int* number = std::get_if<int>(&m_minVal)) m_min = *number;
    if (const int* number = std::get_if<int>(&m_maxVal)) m_max = *number;
}

// From 10 to 15 at 0.5 the gain of 2.5 is cut to 2, giving 12. The difference is taken in 64 bits
// because two ints far apart would overflow.
int Grow(int lowest, int highest, float growth) { return ToInt(double(lowest) + ToInt(growth * float(int64_t(highest) - lowest))); }
