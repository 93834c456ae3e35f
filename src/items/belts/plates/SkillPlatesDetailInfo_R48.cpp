#include "items/belts/plates/SkillPlatesDetailInfo_R48.h"

#include "battle/rules/BuffData.h"
#include "engine/core/Text.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltSlotTileController_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "ui/TemplateParts.h"

DESCRIBE(SkillPlateInfo_R48)
{
    TEMPLATE("Prefabs/Runes/SkillPlate");
    FIELDS(beltSlot, textEffect)
}
DESCRIBE(SkillPlatesDetailInfo_R48)
{
    TEMPLATE("Prefabs/Runes/SkillPlates");
    FIELDS(skillPlateItem)
}

void SkillPlateInfo_R48::Populate(const Ptr<BeltSlot_R39>& slot)
{
    beltSlot->Populate(slot, nullptr);
    const Ptr<RuneItem_R39> rune = slot->CurrentRune();
    List<std::string> lines;
    for (const Ptr<BuffData>& buff : rune->data->GetBuffDatas(0, RuneType::Skill, rune->ID)) lines.Add("- " + buff->Desc);
    Write(textEffect, JoinTexts(lines, "\n"));
}

void SkillPlatesDetailInfo_R48::Populate(const BeltItem_R39& belt)
{
    size_t place = 0;
    for (const Ptr<BeltSlot_R39>& slot : belt.Slots) {
        const Ptr<RuneItem_R39> rune = slot->CurrentRune();
        if (!rune || !rune->data || rune->Type != RuneType::Skill || place >= skillPlateItem.size()) continue;
        Switch(skillPlateItem[place], true);
        skillPlateItem[place++]->Populate(slot);
    }
    GetObject().SetActive(place > 0);
    for (; place < skillPlateItem.size(); ++place) Switch(skillPlateItem[place], false);
}
