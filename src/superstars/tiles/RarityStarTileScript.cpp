#include "superstars/tiles/RarityStarTileScript.h"

#include "core/OptionalFields.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(RarityStarTileScript)
{
    FIELDS(EvolveTween, GlowTween, PulseTween, AmbientTween, FadeOutTween, mStars)
    OPTIONAL_FIELDS(StarSprites)
}

void RarityStarTileScript::SetSprite(const Ptr<Sprite>& sprite)
{
    for (const Ref<Image>& star : mStars) star->SetSprite(sprite);
}

void RarityStarTileScript::SetStarColor(WrestlerTier tier) { SetSprite(SharedSpritesHolder::Instance()->GetRarityStarSprite(tier)); }
void RarityStarTileScript::SetBlankStarColor(WrestlerTier tier)
{
    SetSprite(SharedSpritesHolder::Instance()->GetBlankRarityStarSprite(tier));
}
