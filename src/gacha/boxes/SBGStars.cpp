#include "gacha/boxes/SBGStars.h"

#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "items/InventoryItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

void SBGStars::Show(const InventoryItem& item, bool isHidden) const
{
    constexpr int kMostStars = 5;
    const bool isShown = item.ItemType == InventoryItemType::Poster && item.Poster && !isHidden;
    const int rarity = isShown ? item.Poster->Rarity() : 0;
    const bool isNumbered = rarity > kMostStars && numbered && number;
    Switch(row, isShown);
    Switch(numbered, isNumbered);
    if (isNumbered) return WrestlerTileScript::SetNewRarityStars(rarity, WrestlerTier(item.Tier()), numbered, number, row);
    const Ptr<Sprite> faces[] = {bronze, silver, gold};
    const int tier = item.Tier();
    for (int i = 0; i < stars.Count(); i++) {
        Switch(stars[size_t(i)], i < rarity);
        if (i < rarity) stars[size_t(i)]->SetSprite(tier >= 0 && tier < int(std::size(faces)) ? faces[tier] : empty);
    }
}
