#pragma once
#include "engine/core/ClassInfo.h"
#include "engine/core/List.h"

enum class LanguageCode : int;

// Which sheets of texts the game has, and how it picks its language.
struct LocalizationSettings {
    RECORD(LocalizationSettings)
    static LocalizationSettings Load();                         // without sheets when the file is missing
    static LanguageCode GetLanguageEnum(std::string_view name); // in any letter case; N when there is no such language

    List<std::string> sheetTitles; // the first is the usual one
    bool useSystemLanguagePerDefault = false;
    std::string defaultLangCode;
};
