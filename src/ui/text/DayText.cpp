#include "ui/text/DayText.h"

#include "core/Language.h"
#include "engine/core/DateTime.h"

std::string DayText(const DateTime& day)
{
    using enum LanguageCode;
    switch (Language::CurrentLanguage()) {
    case DE:
    case RU: return day.ToText("dd.MM.yyyy");
    case ES:
    case FR:
    case IT:
    case PT: return day.ToText("dd/MM/yyyy");
    case NL: return day.ToText("dd-MM-yyyy");
    case JA:
    case KO: return day.ToText("yyyy/MM/dd");
    default: return day.ToText("MM/dd/yyyy");
    }
}
