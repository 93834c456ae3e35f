#pragma once
#include "engine/core/Numbers.h"
#include "engine/core/Value.h"

#include <span>

// Fills a text with values: Format("{0}/{1:00} {2:N0}", done, all, points). What stands behind the colon is a pattern
// of NumberText, or of DateTime::ToText. Translated texts come from outside, so nothing in them can fail:
// a placeholder without a value and a stray brace stay as they are.
class FormatArgument {
public:
    template <class T>
        requires std::is_arithmetic_v<T>
    FormatArgument(T number) : m_value(number)
    {
    }
    template <class E>
        requires requires(E e) { NameOf(e); }
    FormatArgument(E member) : m_value(NameOf(member))
    {
    }
    FormatArgument(const Value& value) : m_value(value) {}
    FormatArgument(std::string_view text) : m_text(text) {}
    FormatArgument(const std::string& text) : m_text(text) {}
    FormatArgument(const char* text) : m_text(text ? text : "") {}
    template <class T>
        requires requires(const T& t) { t.ToText(std::string_view()); }
    FormatArgument(const T& value)
        : m_object(&value),
          m_write([](const void* object, std::string_view pattern) { return static_cast<const T*>(object)->ToText(pattern); })
    {
    }

    std::string ToText(std::string_view pattern) const;

private:
    std::string_view m_text;
    Value m_value;
    const void* m_object = nullptr;
    std::string (*m_write)(const void* object, std::string_view pattern) = nullptr;
};

std::string FormatAll(std::string_view text, std::span<const FormatArgument> arguments);
// False when a placeholder has no value or a brace has no partner; the text is then as Format makes it.
bool TryFormatAll(std::string& result, std::string_view text, std::span<const FormatArgument> arguments);

template <class... A>
std::string Format(std::string_view text, const A&... arguments)
{
    const FormatArgument all[] = {FormatArgument(arguments)..., 0};
    return FormatAll(text, {all, sizeof...(A)});
}
template <class... A>
bool TryFormat(std::string& result, std::string_view text, const A&... arguments)
{
    const FormatArgument all[] = {FormatArgument(arguments)..., 0};
    return TryFormatAll(result, text, {all, sizeof...(A)});
}
