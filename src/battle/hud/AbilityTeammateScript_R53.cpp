#include "battle/hud/AbilityTeammateScript_R53.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "factions/boss/BossAbilityData.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/rows/AbilityData.h"
#include "ui/TemplateParts.h"

DESCRIBE(AbilityTeammateScript_R53) { FIELDS(moveFrameImage, moveIconImage) }

void AbilityTeammateScript_R53::Populate(const Ptr<AbilityData>& move)
{
    if (!move) return;
    if (moveFrameImage && SharedSpritesHolder::HasInstance())
        moveFrameImage->SetSprite(SharedSpritesHolder::Instance()->GetMoveCardFameSprite(move->CType()));
    ShowIcon(move->MoveCardIconTexture());
}

void AbilityTeammateScript_R53::Populate(const Ptr<BossAbilityData>& move)
{
    if (!move) return;
    Switch(moveFrameImage, false);
    ShowIcon(move->Icon);
}

void AbilityTeammateScript_R53::ShowIcon(const std::string& path)
{
    const Ptr<Sprite> icon = moveIconImage ? ZQXResourceManager::LoadResource<Sprite>(path) : nullptr;
    if (icon) moveIconImage->SetSprite(icon);
}
