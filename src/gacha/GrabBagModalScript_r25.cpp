/*
 * Lays out the contents of a bag by rarity, in three levels: a section for each rarity, rows of
 * limited length within it, and a tile for each reward. Each level instantiates the prefab of the
 * next and calls its Populate, handing the pool groups down unchanged to the tiles. The whole list
 * stays transparent until the frame in which it was built has ended.
 */
#include "gacha/GrabBagModalScript_r25.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/RarityTierData.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagModalTileScript.h"
#include "items/RewardEntry.h"
#include "ui/TemplateParts.h"

DESCRIBE(GrabBagModalScript_r25)
{
    FIELDS(ScrollRoot, GrabBagItemPrefab)
    OPTIONAL_FIELDS(ScrollArea)
}
DESCRIBE(GrabBagItemController_r25) { FIELDS(SectionTitle, ScrollRoot, GrabBagItemRowPrefab) }
DESCRIBE(GrabBagItemRowController_r25) { FIELDS(TilePrefab) }

// Can be called again for another bag, since the old sections are removed first. A null bag, or
// one without data, leaves the list empty.
void GrabBagModalScript_r25::Populate(const Ptr<GrabBagInfo>& bag, const List<GrabBagInfo::PoolGroup>& groups)
{
    Empty(ScrollRoot);
    if (ScrollArea) ScrollArea->SetAlpha(0);
    if (const Ptr<GrabBagData> data = bag ? bag->data() : nullptr)
        for (const GrabBagRarity& rarity : data->Rarities())
            Instantiate(GrabBagItemPrefab, ScrollRoot)->GetComponent<GrabBagItemController_r25>()->Populate(rarity, groups);
    // A routine needs an active object to run on. On an inactive one the alpha is restored at
    // once, or the list would stay invisible.
    if (GetObject().IsActive()) StartRoutine(ShowWhenLaidOut());
    else if (ScrollArea) ScrollArea->SetAlpha(1);
}

Routine GrabBagModalScript_r25::ShowWhenLaidOut()
{
    co_await EndOfFrame();
    if (ScrollArea) ScrollArea->SetAlpha(1);
}

// The keys run against the IDs: "1" takes index 0, the featured title, "2" the key of rarity 7,
// and "8" that of rarity 1. The length test keeps "10" from passing as "1". Any other ID, or none,
// gives an empty title.
static std::string TitleOf(std::string_view rarityID)
{
    static constexpr const char* kKeys[] = {"!!GRABBAG_RARITYFEATURED_STRING", "!!GRABBAG_RARITY7_STRING", "!!GRABBAG_RARITY6_STRING",
        "!!GRABBAG_RARITY5_STRING", "!!GRABBAG_RARITY4_STRING", "!!GRABBAG_RARITY3_STRING", "!!GRABBAG_RARITY2_STRING",
        "!!GRABBAG_RARITY1_STRING"};
    const bool isKnown = rarityID.size() == 1 && rarityID[0] >= '1' && rarityID[0] <= '8';
    return isKnown ? ZQXLocalization::Get(kKeys[rarityID[0] - '1']) : std::string();
}

void GrabBagItemController_r25::Populate(const GrabBagRarity& rarity, const List<GrabBagInfo::PoolGroup>& groups)
{
    Write(SectionTitle, TitleOf(rarity.RarityData ? std::string_view(rarity.RarityData->ID) : std::string_view()));
    const List<Ptr<RewardEntry>>& rewards = rarity.RewardEntries;
    // Cuts the rewards into rows, the last of which may be shorter. If a row held 4, then 10
    // rewards would give 0 to 3, 4 to 7, and 8 to 9. No rewards means a title without rows.
    for (int from = 0; from < rewards.Count(); from += MaxItemsInEachRow) {
        const int to = std::min(from + MaxItemsInEachRow, rewards.Count());
        const List<Ptr<RewardEntry>> row(rewards.begin() + from, rewards.begin() + to);
        Instantiate(GrabBagItemRowPrefab, ScrollRoot)->GetComponent<GrabBagItemRowController_r25>()->Populate(row, groups);
    }
}

void GrabBagItemRowController_r25::Populate(const List<Ptr<RewardEntry>>& rewards, const List<GrabBagInfo::PoolGroup>& groups)
{
    for (const Ptr<RewardEntry>& reward : rewards) {
        const Ref<GrabBagModalTileScript> tile = Instantiate(TilePrefab, &GetObject())->GetComponent<GrabBagModalTileScript>();
        tile->Populate(reward, groups);
        // A tap on a tile does nothing here. The handler is set after Populate so that it has the
        // last word.
        tile->onClick = [] {};
    }
}
