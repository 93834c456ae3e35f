#include "pvp/shop/VersusShopGrabbagContainerTileScript_R36.h"

#include "engine/scene/Transform.h"
#include "engine/ui/Text.h"
#include "items/RewardEntry.h"
#include "items/tiles/TokenTileScript.h"
#include "superstars/rows/PosterData.h"
#include "superstars/tiles/PosterTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(VersusShopGrabbagContainerTileScript_R36)
{
    TEMPLATE("Prefabs/Versus/ShopReward");
    FIELDS(txtPosterVal)
}

// How many there are stands beside the frame, so that the item's own amount is hidden.
void VersusShopGrabbagContainerTileScript_R36::Populate(const Ptr<RewardEntry>& entry, PosterTileMode mode)
{
    Entry = entry;
    MakeItemTile(/*showCurrencyAmount=*/false, mode);
    TileSpawnPoint->GetObject().SetAsFirstSibling();
    Switch(txtPosterVal, entry->IsTPPoster());
    if (entry->IsTPPoster()) Write(txtPosterVal, Grouped(entry->ItemRewarded->Poster->TrainingPoint()));
    if (const Ref<TokenTileScript> token = ItemTile<TokenTileScript>()) token->SetActiveAmountValue(false);
    const Ref<PosterTileScript> poster = ItemTile<PosterTileScript>();
    if (!poster) return;
    poster->SetActiveTPBanner(false);
    poster->SetActiveTPPosterValue(false);
    Switch(poster->shardAmountText, false);
    if (entry->ItemRewarded->PosterUsage != PosterUsageType::TP) return;
    poster->SetActiveRarity(false);
    if (!entry->IsTPPoster()) Switch(poster->shardBanner, false);
}
