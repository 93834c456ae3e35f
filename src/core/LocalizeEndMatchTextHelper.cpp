#include "core/LocalizeEndMatchTextHelper.h"

#include "core/Language.h"
#include "engine/ui/Text.h"

DESCRIBE(LocalizeEndMatchTextHelper) {}

void LocalizeEndMatchTextHelper::OnFirstFrame()
{
    LanguageCode language = Language::CurrentLanguage();
    if (language == LanguageCode::EN || language == LanguageCode::NL || language == LanguageCode::RU) GetComponent<Text>()->SetText("");
}
