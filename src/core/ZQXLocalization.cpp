#include "core/ZQXLocalization.h"

#include "core/Language.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/Transform.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

std::string ZQXLocalization::Get(std::string_view key) { return key.empty() ? std::string() : Language::Get(key); }

std::string ZQXLocalization::Get(std::string_view key, const Ref<Text>& component)
{
    std::string text = Get(key);
    RectTransform& place = component->GetObject().GetRectTransform();
    float width = place.GetRect().width;
    component->SetText(text);
    float needed = component->GetPreferredWidth();
    if (needed >= width && needed > 0) {
        place.SetLocalScale(place.GetLocalScale() * (width / needed));
        place.SetWidth(needed);
    }
    return text;
}

std::string ZQXLocalization::GetFormattedNumber(int number) { return GetFormattedNumber(int64_t(number)); }
std::string ZQXLocalization::GetFormattedNumber(int64_t number) { return Language::WriteNumber(NumberText(number, "N0")); }
std::string ZQXLocalization::GetFormattedNumber(float number) { return Language::WriteNumber(NumberText(number, "N2")); }

// A key without a text shows as itself: nothing can be said of its places then.
std::string ZQXLocalization::FillAll(std::string_view key, std::span<const FormatArgument> values)
{
    const std::string text = Get(key);
    std::string filled;
    std::vector<std::string> numbers(values.size()); // large ones and fractions, as players read them
    std::vector<FormatArgument> told(values.begin(), values.end());
    for (size_t i = 0; i < values.size(); ++i) {
        const std::string plain = values[i].ToText({}), whole = values[i].ToText("N0"); // the same of what is no number
        const bool isLarge = whole.find(',') != whole.npos, isFraction = plain.find('.') != plain.npos && whole.find('.') == whole.npos;
        if (int64_t number = 0; isLarge && TryParseNumber(plain, number) && number > 0) // not the codes of errors, which are below 0
            told[i] = numbers[i] = GetFormattedNumber(number);
        else if (isFraction) told[i] = numbers[i] = Language::WriteNumber(plain);
    }
    bool fits = TryFormatAll(filled, text, told);
    for (size_t i = 0; i < values.size(); ++i) {
        const std::string place = "{" + std::to_string(i);
        fits = fits && (text.find(place + "}") != text.npos || text.find(place + ":") != text.npos);
    }
    if (!fits && text != key)
        LogError("The text " + std::string(key) + " has other places than its " + std::to_string(values.size()) + " values: " + text);
    return filled;
}

std::string ZQXLocalization::FillTag(std::string_view key, std::string_view tag, std::string_view value)
{
    std::string text = Get(key);
    if (text.find(tag) == text.npos && text != key) LogError("The text " + std::string(key) + " lacks " + std::string(tag) + ": " + text);
    const std::string words = std::string(tag.substr(0, tag.size() - 1)) + ":"; // "<max:star|stars>": the one that fits
    for (size_t begin = text.find(words); begin != text.npos; begin = text.find(words, begin)) {
        const size_t end = std::min(text.find('>', begin), text.size() - 1), first = begin + words.size();
        text.replace(begin, end + 1 - begin, Format("{0:" + text.substr(first, end - first) + "}", value));
    }
    return ReplaceAll(text, tag, value);
}

static std::string_view OrdinalSuffix(int number)
{
    using enum LanguageCode;
    switch (Language::CurrentLanguage()) {
    case EN:
    case NL:
    case RU:
        if (const int last = std::abs(number % 100); last >= 11 && last <= 13) return "th";
        switch (std::abs(number % 10)) {
        case 1: return "st";
        case 2: return "nd";
        case 3: return "rd";
        default: return "th";
        }
    case DE: return ".";
    case ES:
    case IT:
    case PT: return "º";
    case FR: return number == 1 ? "er" : "e";
    default: return "";
    }
}

std::string ZQXLocalization::GetOrdinalNumber(int number) { return GetFormattedNumber(number) + std::string(OrdinalSuffix(number)); }

LanguageCode ZQXLocalization::ReturnLang() { return Language::CurrentLanguage(); }
