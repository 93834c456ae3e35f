#include "factions/boss/BossTabBadgeScript.h"

#include "engine/ui/Text.h"

DESCRIBE(BossTabBadgeScript) { FIELDS(redBG, yellowBG, label) }

void BossTabBadgeScript::Populate(const std::string& text, BGColorEnum color)
{
    label->SetText(text);
    redBG->SetActive(color == BGColorEnum::Red);
    yellowBG->SetActive(color == BGColorEnum::Yellow);
}
