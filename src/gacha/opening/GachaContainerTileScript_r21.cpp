#include "gacha/opening/GachaContainerTileScript_r21.h"

#include "core/OptionalFields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "items/RewardEntry.h"
#include "superstars/tiles/PosterTileScript.h"
#include "superstars/tiles/SkinTileScript.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(GachaContainerTileScript_r21)
{
    TEMPLATE("Prefabs/Loot/Card");
    OPTIONAL_FIELDS(BackCard, RevealEffect)
}

void GachaContainerTileScript_r21::Populate(const Ptr<RewardEntry>& entry, PosterTileMode posterMode)
{
    PopulateGachaRevealTile(entry, /*showCurrencyAmount=*/bool(TileSpawnPoint), posterMode);
    Switch(NewObject, false);
    Switch(LockedGroup, TileMode == GachaContainerTileMode::PostMatch);
}

void GachaContainerTileScript_r21::ResetContainer() { Empty(TileSpawnPoint); }

void GachaContainerTileScript_r21::PopulateGachaRevealTile(
    const Ptr<RewardEntry>& entry, bool showCurrencyAmount, PosterTileMode posterMode)
{
    Entry = entry;
    MakeItemTile(showCurrencyAmount, posterMode);
    if (!entry->IsShard()) SetPosterTileOnClickCallback(Bind(this, &GachaContainerTileScript_r21::OnClickPoster));
    if (const Ref<SkinTileScript> skin = ItemTile<SkinTileScript>())
        skin->OnClickCallback = Bind(skin.get(), &SkinTileScript::ShowItemPopup);
}

void GachaContainerTileScript_r21::RevealContent(bool, bool skip)
{
    isSkipAnimation = skip;
    if (!skip && RevealTween) return RevealTween->PlayWithCallback(Bind(this, &GachaContainerTileScript_r21::OnTurned));
    Switch(BackCard, false);
    StartRoutine(DidRevealContent());
}

void GachaContainerTileScript_r21::OnTurned()
{
    Switch(RevealEffect, true);
    Switch(BackCard, false);
    StartRoutine(DidRevealContent());
}

Routine GachaContainerTileScript_r21::DidRevealContent()
{
    co_await Seconds(0.1);
    Switch(IconHolderObject, true);
    TileSpawnPoint->GetObject().SetAsLastSibling();
    if (const Ref<CanvasGroup> group = TileSpawnPoint->GetComponent<CanvasGroup>()) group->SetAlpha(1);
}

void GachaContainerTileScript_r21::OnClickPoster(Ref<PosterTileScript> tile)
{
    const ScreenInfo details{{"poster", tile->Poster}, {"showCurrent", true}};
    UIManager::Instance()->QueuePush("frontEnd_poster_detail", New<ScreenInfo>(details));
}
