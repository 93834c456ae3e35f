#include "battle/rules/panels/BossAttributeScalingController_R46.h"
#include "battle/rules/BossAttributeData.h"
#include "battle/rules/GemNames.h"
#include "battle/rules/StatScalingData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"

DESCRIBE(BossAttributeScalingController_R46) {}

static std::string_view ShapeOf(BossAttributeEnum attribute)
{
    switch (attribute) {
    case BossAttributeEnum::HP: return "Heart";
    case BossAttributeEnum::GemDmg: return "Gem";
    case BossAttributeEnum::MoveDmg:
    case BossAttributeEnum::SubmissionDmg:
    case BossAttributeEnum::FinishingDmg:
    case BossAttributeEnum::BleedDmg: return "Fist";
    case BossAttributeEnum::GemDef:
    case BossAttributeEnum::MoveDef:
    case BossAttributeEnum::GemDodge:
    case BossAttributeEnum::MoveDodge: return "Shield";
    case BossAttributeEnum::Perk: return "Star";
    default: return "Bolt";
    }
}

void BossAttributeScalingController_R46::Populate(const BossAttributeData& attribute)
{
    const GemType color = attribute.gemType == GemType::None ? GemType::Rainbow : attribute.gemType;
    ShowShape(ShapeOf(attribute.attributeEnum), color);
    LoadIcon(attribute.iconPath);
    if (attribute.attributeEnum == BossAttributeEnum::Perk) return Show(attribute.value, ""); // its description
    std::string name = ZQXLocalization::Get("!!R46_ATTRIBUTES_" + ToUpper(NameOf(attribute.attributeEnum)));
    if (color != GemType::Rainbow) name += " (" + GetGemName(color) + ")";
    Show(name, attribute.value.starts_with('-') ? attribute.value : "+" + attribute.value);
}
