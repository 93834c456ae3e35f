#include "ui/text/Percent.h"

#include "core/Language.h"

std::string PercentSign()
{
    using enum LanguageCode;
    const LanguageCode language = Language::CurrentLanguage();
    return language == DE || language == ES || language == FR || language == RU ? "\u00A0%" : "%";
}
