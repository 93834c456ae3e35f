#include "core/LocalizationSettings.h"

#include "core/Language.h"
#include "engine/assets/Content.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Records.h"
#include "engine/core/Text.h"

DESCRIBE(LocalizationSettings) { FIELDS(sheetTitles, useSystemLanguagePerDefault, defaultLangCode) }

LocalizationSettings LocalizationSettings::Load()
{
    LocalizationSettings settings;
    std::string text;
    if (Content::Read("Languages/LocalizationSettings", ".json", text)) ReadRecord(Json::Parse(text), settings);
    if (settings.sheetTitles.empty()) LogError("Languages/LocalizationSettings names no sheet: the game has no texts");
    return settings;
}

LanguageCode LocalizationSettings::GetLanguageEnum(std::string_view name) { return Parse(ToUpper(name), LanguageCode::N); }
