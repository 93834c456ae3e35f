#pragma once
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
    static std::string GetFormattedNumber(int number);
    static std::string GetFormattedNumber(float number);
    static std::string GetOrdinalNumber(int number);
    static LanguageCode ReturnLang();
};
