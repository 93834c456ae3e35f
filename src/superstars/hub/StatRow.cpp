#include "superstars/hub/StatRow.h"

#include "battle/rules/BuffData.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/WrestlerItem.h"

using Icon = EnhanceInfo::InfoType;

const StatRow StatRow::kAll[kCount] = {
    {"!!TALENT_TITLE", &WrestlerItem::Talent, Icon::UpTalent},
    {"!!MAX_HEALTH", &WrestlerItem::HP, Icon::UpHealth},
    {"!!GEM_RED_NAME", &WrestlerItem::PWR, Icon::None, GemType::Red},
    {"!!GEM_BLUE_NAME", &WrestlerItem::AGI, Icon::None, GemType::Blue},
    {"!!GEM_BLACK_NAME", &WrestlerItem::ATK, Icon::None, GemType::Black},
    {"!!GEM_GREEN_NAME", &WrestlerItem::TEC, Icon::None, GemType::Green},
    {"!!GEM_YELLOW_NAME", &WrestlerItem::RES, Icon::None, GemType::Yellow},
    {"!!GEM_PURPLE_NAME", &WrestlerItem::CHT, Icon::None, GemType::Purple},
    {"!!R41_GEMS_CRIT_CHANCE_NAME", &WrestlerItem::CritGemChance, Icon::CritGems, {}, "!!R41_CRIT_GEMS_CHANCE_TOOLTIP"},
    {"!!R41_MOVES_CRIT_CHANCE_NAME", &WrestlerItem::CritMoveChance, Icon::CritMoves, {}, "!!R41_CRIT_MOVES_CHANCE_TOOLTIP"},
    {"!!R41_GEM_CRIT_DMG_NAME", &WrestlerItem::CritGemDmg, Icon::CritDMGGems, {}, "!!R41_CRIT_GEMS_DMG_TOOLTIP"},
    {"!!R41_MOVES_CRIT_DMG_NAME", &WrestlerItem::CritMoveDmg, Icon::CritDMGMoves, {}, "!!R41_CRIT_MOVES_DMG_TOOLTIP"},
    {"!!R41_GEMS_DODGE_CHANCE_NAME", &WrestlerItem::DodgeGemChance, Icon::DodgeGems, {}, "!!R41_DODGE_GEMS_CHANCE_TOOLTIP"},
    {"!!R41_MOVES_DODGE_CHANCE_NAME", &WrestlerItem::DodgeMoveChance, Icon::DodgeMoves, {}, "!!R41_DODGE_MOVES_CHANCE_TOOLTIP"},
    {"!!BUTTON_MOVES", &WrestlerItem::GetUnlockedAbilityCount, Icon::NewMove},
};

StatRow::Look StatRow::GetLook() const
{
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    Look look{nullptr, ZQXLocalization::Get(title), /*isPercentage=*/toolTip != nullptr};
    if (sprites) look.icon = gem != GemType::None ? sprites->GetIconGemSprite(gem) : sprites->GetSSEnhanceTypeIcon(int(icon));
    return look;
}

StatRow::Look StatRow::LookOf(const BuffData& skill)
{
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    return {sprites ? sprites->GetSSEnhanceTypeIcon(int(Icon::NewTrainerSkill)) : nullptr, ZQXLocalization::Get("!!TRAINER_SKILL"),
        skill.ParamType == BuffParamType::Percent};
}

float StatRow::ValueOf(const BuffData& skill)
{
    const bool isInThird =
        skill.Effect == BuffEffectType::ReduceModifiedGemStrength || skill.Effect == BuffEffectType::ReduceSubmissionDuration;
    return (isInThird ? skill.Value3 : skill.Value) * (skill.ParamType == BuffParamType::Percent ? 100 : 1);
}
