#include "ui/lists/R29_Extensions.h"

#include "engine/ui/Image.h"
#include "superstars/tiles/RarityStarTileScript.h"

void R29_Extensions::SetRarityAndTier(const List<Ref<RarityStarTileScript>>& stars, int rarity, WrestlerTier tier)
{
    for (int i = 0; i < stars.Count(); ++i) {
        stars[size_t(i)]->GetObject().SetActive(i < rarity);
        if (i < rarity) stars[size_t(i)]->SetStarColor(tier);
    }
}

void R29_Extensions::SetSprite(const Ref<Image>& image, const Ptr<Sprite>& sprite)
{
    if (image->GetSprite() != sprite) image->SetSprite(sprite);
}

void R29_Extensions::SetActive(const Ref<SceneObject>& object, bool active)
{
    if (object->IsActiveItself() != active) object->SetActive(active);
}
