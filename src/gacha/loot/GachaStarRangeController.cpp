#include "gacha/loot/GachaStarRangeController.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/ui/Image.h"
#include "gacha/GachaEventData.h"
#include "gacha/GachaWeightTable.h"
#include "items/RewardEntry.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

DESCRIBE(GachaStarRangeController)
{
    FIELD(lstFromStars).Size(6);
    FIELD(lstToStars).Size(6);
    FIELDS(bronzeSprite, silverSprite, goldSprite)
    OPTIONAL_FIELDS(emptySprite, title, seperatedText)
}

GachaStarRangeController::StarRangeItem::StarRangeItem(const WrestlerData& superstar)
    : weight(superstar.TierRarityToInt()), rarity(superstar.Rarity()), tier(superstar.Tier())
{
}

void GachaStarRangeController::Populate(const Ptr<GachaEventStatus>& status)
{
    const Ptr<GachaEventData> event = status ? status->Event : nullptr;
    const Ptr<GachaWeightTable> table = event && event->leagueLevel() != 0 ? event->WeightTable() : nullptr;
    if (!table) return HideStarRange();

    List<StarRangeItem> superstars;
    for (const Ptr<RewardEntry>& reward : table->GetAllPossibleRewards(event->leagueLevel()))
        if (const Ptr<WrestlerData> recruit = reward->GetRecruit()) superstars.Add(StarRangeItem(*recruit));
    StableSort(superstars, [](const StarRangeItem& a, const StarRangeItem& b) { return a.weight < b.weight; });
    if (superstars.empty()) return HideStarRange();
    isStarActive = true;
    ShowStars(lstFromStars, superstars.front());
    ShowStars(lstToStars, superstars.back());
    Write(title, ZQXLocalization::Get("!!GACHA_UI_RARITY_RANGE"));
    Write(seperatedText, "~");
}

void GachaStarRangeController::ShowStars(const List<Ref<Image>>& stars, const StarRangeItem& superstar) const
{
    const Ptr<Sprite>& look = superstar.tier == WrestlerTier::Bronze   ? bronzeSprite
                              : superstar.tier == WrestlerTier::Silver ? silverSprite
                              : superstar.tier == WrestlerTier::Gold   ? goldSprite
                                                                       : emptySprite;
    for (int i = 0; i < stars.Count(); ++i) {
        const Ref<Image>& star = stars[size_t(i)];
        star->SetComponentEnabled(true);
        star->SetSprite(look);
        Switch(star, i < superstar.rarity);
    }
}

void GachaStarRangeController::HideStarRange()
{
    for (const List<Ref<Image>>* stars : {&lstFromStars, &lstToStars})
        for (const Ref<Image>& star : *stars) star->SetComponentEnabled(false);
    Write(title, "");
    Write(seperatedText, "");
    isStarActive = false;
}
