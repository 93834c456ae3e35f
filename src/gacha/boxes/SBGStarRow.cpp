#include "gacha/boxes/SBGStarRow.h"

#include "core/OptionalFields.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/InventoryItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"

static constexpr int kMostInRow = 5;

DESCRIBE(SBGStarRow)
{
    FIELD(lstSingleStars).Size(5);
    FIELDS(SingleStarListObj, bronzeSprite, silverSprite, goldSprite, emptySprite)
    OPTIONAL_FIELDS(newRarityStar, txtNewRarityStar)
}

Ptr<Sprite> SBGStarRow::GenerateStar(int tier) const
{
    switch (tier) {
    case 0: return bronzeSprite;
    case 1: return silverSprite;
    case 2: return goldSprite;
    default: return emptySprite;
    }
}

void SBGStarRow::Hide()
{
    Switch(SingleStarListObj, false);
    Switch(newRarityStar, false);
}

void SBGStarRow::Show(const InventoryItem& item)
{
    Hide();
    if (item.ItemType != InventoryItemType::Poster) return;
    const int rarity = item.Poster->Rarity();
    if (newRarityStar && txtNewRarityStar && rarity > kMostInRow)
        return WrestlerTileScript::SetNewRarityStars(
            rarity, WrestlerTier(std::max(item.Tier(), 0)), newRarityStar, txtNewRarityStar, SingleStarListObj);
    Switch(SingleStarListObj, true);
    const Ptr<Sprite> look = GenerateStar(item.Tier());
    for (int i = 0; i < lstSingleStars.Count(); i++) {
        const Ref<Image>& star = lstSingleStars[size_t(i)];
        star->SetSprite(look);
        Switch(star, i < rarity);
    }
}
