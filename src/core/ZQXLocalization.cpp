#include "core/ZQXLocalization.h"

#include "core/Language.h"
#include "engine/core/Format.h"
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

// The number comes with "," between its groups.
static std::string InLanguage(std::string number)
{
    using enum LanguageCode;
    switch (Language::CurrentLanguage()) {
    case DE:
    case ES:
    case IT:
    case NL:
    case PT:
    case RU: return ReplaceAll(number, ",", ".");
    case FR: return ReplaceAll(number, ",", " ");
    default: return number;
    }
}

std::string ZQXLocalization::GetFormattedNumber(int number) { return InLanguage(Format("{0:N0}", number)); }
std::string ZQXLocalization::GetFormattedNumber(float number) { return InLanguage(Format("{0:N2}", number)); }

static std::string_view OrdinalSuffix(int number)
{
    using enum LanguageCode;
    switch (Language::CurrentLanguage()) {
    case EN:
    case NL:
    case RU:
        if (number >= 10 && number <= 20) return "th";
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
