#include "ui/BadgeScript_R51.h"

#include "core/OptionalFields.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(BadgeScript_R51)
{
    FIELDS(freeTxt, newTxt, newLootVFX, stackCountLbl)
    OPTIONAL_FIELDS(stackCountPlate)
}

void BadgeScript_R51::ShowOnly(const Ref<SceneObject>& face)
{
    for (const Ref<SceneObject>& one : {freeTxt, newTxt, newLootVFX})
        if (one) one->SetActive(one == face);
    DisplayStackCount(false, "");
}

void BadgeScript_R51::ShowStackCountText(const std::string& text)
{
    Deactive();
    DisplayStackCount(true, text);
}

void BadgeScript_R51::DisplayStackCount(bool shouldShow, const std::string& text)
{
    if (!stackCountLbl) return;
    Switch(stackCountPlate, shouldShow);
    stackCountLbl->GetObject().SetActive(shouldShow);
    if (!text.empty()) stackCountLbl->SetText(text);
}
