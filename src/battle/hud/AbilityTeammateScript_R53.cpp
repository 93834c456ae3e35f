#include "battle/hud/AbilityTeammateScript_R53.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/rows/AbilityData.h"

DESCRIBE(AbilityTeammateScript_R53) { FIELDS(moveFrameImage, moveIconImage) }

void AbilityTeammateScript_R53::Populate(const Ptr<AbilityData>& move)
{
    if (!move) return;
    if (moveFrameImage && SharedSpritesHolder::HasInstance())
        moveFrameImage->SetSprite(SharedSpritesHolder::Instance()->GetMoveCardFameSprite(move->CType()));
    if (moveIconImage)
        if (const Ptr<Sprite> icon = ZQXResourceManager::LoadResource<Sprite>(move->MoveCardIconTexture())) moveIconImage->SetSprite(icon);
}
