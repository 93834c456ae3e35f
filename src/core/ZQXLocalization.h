#pragma once
#include "engine/core/Format.h"
#include <string>
#include <string_view>

class Text;
enum class LanguageCode : int;
template <class T>
class Ref;

// The texts of the game in the player's language. A key begins with "!!"; one without a text shows as itself.
class ZQXLocalization {
public:
    static std::string Get(std::string_view key);
    // Also shows it there, shrunk until it fits.
    static std::string Get(std::string_view key, const Ref<Text>& component);
    // Fill("!!R42_UNLOCK_AT_LEAGUE", 3): the text with its values in the places {0}, {1} and so on. A text that has other
    // places than the values that it gets is logged as an error.
    template <class... A>
    static std::string Fill(std::string_view key, const A&... values)
    {
        const FormatArgument all[] = {FormatArgument(values)..., 0};
        return FillAll(key, {all, sizeof...(A)});
    }
    static std::string FillTag(std::string_view key, std::string_view tag, std::string_view value); // in place of "<max>"

    static std::string GetFormattedNumber(int number);
    static std::string GetFormattedNumber(int64_t number);
    static std::string GetFormattedNumber(float number);
    static std::string GetOrdinalNumber(int number);
    static LanguageCode ReturnLang();

private:
    static std::string FillAll(std::string_view key, std::span<const FormatArgument> values);
};
