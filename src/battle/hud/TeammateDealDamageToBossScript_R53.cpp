#include "battle/hud/TeammateDealDamageToBossScript_R53.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/GemData.h"
#include "core/EngineUtils.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "ui/TemplateParts.h"

DESCRIBE(TeammateDealDamageToBossScript_R53) { FIELDS(ssPortraitImage, gemImage, damageValueText, animator) }

void TeammateDealDamageToBossScript_R53::InitHPDamageVFX(const std::string& portrait, int damage)
{
    damageType = TeammateDamageType::HP;
    Write(damageValueText, EngineUtils::FormatTruncateLargeNum(damage));
    Load(portrait);
}

void TeammateDealDamageToBossScript_R53::InitShield(GemType gem, int breakValue, const std::string& portrait)
{
    damageType = TeammateDamageType::SHIELD;
    const Ptr<GemData> row = GemDataManager::Instance().GetDataByGemType(gem);
    if (row && gemImage && SharedSpritesHolder::HasInstance())
        gemImage->SetSprite(SharedSpritesHolder::Instance()->GetIconGemSprite(row->BlockColor));
    Write(damageValueText, EngineUtils::FormatTruncateLargeNum(breakValue));
    Load(portrait);
}

void TeammateDealDamageToBossScript_R53::Load(const std::string& portrait)
{
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(
        portrait, ssPortraitImage, Bind(this, &TeammateDealDamageToBossScript_R53::LoadTextureCallback));
}

void TeammateDealDamageToBossScript_R53::Populate()
{
    Switch(gemImage, damageType == TeammateDamageType::SHIELD);
    if (damageValueText) damageValueText->SetFontSize(28);
    GetObject().SetActive(true);
    if (animator) animator->Play("AN_DamageVFX");
    DestroySoon(&GetObject(), 2);
}
