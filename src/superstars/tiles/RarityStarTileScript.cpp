#include "superstars/tiles/RarityStarTileScript.h"

#include "core/OptionalFields.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(RarityStarTileScript)
{
    FIELDS(EvolveTween, GlowTween, PulseTween, AmbientTween, FadeOutTween, mStars)
    OPTIONAL_FIELDS(StarSprites)
}

static bool IsNumbered(int rarity) { return rarity > WrestlerTileScript::kLongestStarRow; }

void RarityStarTileScript::SetSprite(const Ptr<Sprite>& sprite)
{
    for (const Ref<Image>& star : mStars) star->SetSprite(sprite);
}

void RarityStarTileScript::SetStarColor(WrestlerTier tier, int rarity)
{
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    SetSprite(IsNumbered(rarity) ? sprites->GetNewRarityStarSprite(tier) : sprites->GetRarityStarSprite(tier));
}

void RarityStarTileScript::SetBlankStarColor(WrestlerTier tier, int rarity)
{
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    SetSprite(IsNumbered(rarity) ? sprites->GetNewBlankRarityStarSprite(tier) : sprites->GetBlankRarityStarSprite(tier));
}
