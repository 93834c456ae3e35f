#include "gacha/GrabbagResultController.h"

#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "gacha/GrabbagContainerTileScript.h"
#include "superstars/tiles/PosterTileScript.h"

DESCRIBE(GrabbagResultController)
{
    TEMPLATE("Prefabs/frontEnd_grabbag_summary");
    FIELDS(GachaContainerPrefab)
}

Ref<RewardContainer> GrabbagResultController::MakeTile(const Ptr<RewardEntry>& entry)
{
    const Ref<GrabbagContainerTileScript> tile = Instantiate(GachaContainerPrefab, TileGrid);
    tile->Populate(entry, PosterTileMode::PosterReveal);
    tile->RevealContent(false);
    return tile;
}

std::string GrabbagResultController::GetTitle(const ScreenInfo&) const { return ZQXLocalization::Get("!!R26_GRAB_BAG_SUMMARY"); }
