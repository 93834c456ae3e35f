/*
 * Fills placeholders in one pass from left to right. TryFormatAll copies plain text up to the next
 * brace and hands what stands between two braces to FillPlaceholder, which picks the argument, has
 * it written by ToText and pads it. Filled values are not searched again, so braces in them stay
 * plain text.
 */
#include "engine/core/Format.h"

#include "engine/core/Text.h"

#include <optional>

std::string FormatArgument::ToText(std::string_view pattern) const
{
    if (m_write) return m_write(m_object, pattern);
    switch (m_value.GetKind()) {
    // A text argument leaves m_value null and lands here; a Value that is null gives an empty
    // text.
    case Value::Kind::Null: return std::string(m_text);
    case Value::Kind::Int32:
    case Value::Kind::Int64: return NumberText(m_value.To<int64_t>(), pattern);
    case Value::Kind::UInt32:
    case Value::Kind::UInt64: return NumberText(m_value.To<uint64_t>(), pattern);
    case Value::Kind::Float: return NumberText(m_value.Float(), pattern);
    case Value::Kind::Double: return NumberText(m_value.Double(), pattern);
    default: return m_value.To<std::string>();
    }
}

// What "place,width:pattern" between two braces stands for; nothing when it names no argument or an unknown pattern.
static std::optional<std::string> FillPlaceholder(std::string_view inside, std::span<const FormatArgument> arguments)
{
    constexpr int kWidest = 1000;
    // A comma counts only before the colon: "0,-6:N0" has width -6 and pattern "N0", while in
    // "0:#,##0" the comma belongs to the pattern.
    const size_t colon = std::min(inside.find(':'), inside.size()), comma = std::min(inside.find(','), colon);
    unsigned place = 0;
    int width = 0; // below 0: aligned to the left
    if (!TryParseNumber(inside.substr(0, comma), place) || place >= arguments.size()) return std::nullopt;
    if (comma < colon && !TryParseNumber(inside.substr(comma + 1, colon - comma - 1), width)) return std::nullopt;
    // Without a colon, colon + 1 would lie past the end and substr would throw.
    const std::string_view pattern = inside.substr(std::min(colon + 1, inside.size()));
    const size_t bar = pattern.find('|'); // "star|stars": the first word for 1
    try {
        std::string value = arguments[place].ToText(bar == pattern.npos ? pattern : std::string_view());
        if (bar != pattern.npos) value = value == "1" ? pattern.substr(0, bar) : pattern.substr(bar + 1);
        // Clamped before abs, so a huge width cannot ask for endless padding. Width -6 and "42"
        // give four blanks behind.
        const int missing = std::abs(std::clamp(width, -kWidest, kWidest)) - TextLength(value);
        const std::string padding(size_t(std::max(missing, 0)), ' ');
        return width > 0 ? padding + value : value + padding;
    } catch (const ValueError&) {
        return std::nullopt;
    }
}

bool TryFormatAll(std::string& result, std::string_view text, std::span<const FormatArgument> arguments)
{
    // The text must not be a view into result, which is emptied here before the text is read.
    result.clear();
    bool fine = true;
    while (!text.empty()) {
        const size_t brace = text.find_first_of("{}");
        result += text.substr(0, brace);
        if (brace == text.npos) break;
        text.remove_prefix(brace);
        if (text.size() > 1 && text[1] == text[0]) { // a doubled brace is a plain one
            result += text[0];
            text.remove_prefix(2);
            continue;
        }

        const size_t end = text[0] == '{' ? text.find('}') : text.npos;
        const auto filled = end == text.npos ? std::nullopt : FillPlaceholder(text.substr(1, end - 1), arguments);
        if (filled) {
            result += *filled;
            text.remove_prefix(end + 1);
        } else {
            // Only the brace is copied, and the search goes on right behind it. So "{x {0}" with 5
            // becomes "{x 5": the first brace fails, the second is filled.
            fine = false;
            result += text[0];
            text.remove_prefix(1);
        }
    }
    return fine;
}

std::string FormatAll(std::string_view text, std::span<const FormatArgument> arguments)
{
    std::string result;
    TryFormatAll(result, text, arguments);
    return result;
}
