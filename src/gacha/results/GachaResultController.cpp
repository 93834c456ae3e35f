#include "gacha/results/GachaResultController.h"

#include "app/home/MenuType.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "gacha/GachaEventData.h"
#include "gacha/opening/GachaContainerTileScript.h"
#include "gacha/opening/GachaSequenceController.h"
#include "superstars/tiles/PosterTileScript.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"

DESCRIBE(GachaResultController)
{
    TEMPLATE("Prefabs/frontEnd_gacha_result");
    FIELDS(GachaContainerPrefab)
}

static const ScreenFacts s_facts(GachaResultController::PREFAB_NAME, {.menus = {MenuType::Gacha_Result}});

Routine GachaResultController::PushRoutine(Ptr<ScreenInfo> info)
{
    isSBG = info && info->KeyExists("IsSBG");
    return RewardGridScreen::PushRoutine(std::move(info));
}

Ref<RewardContainer> GachaResultController::MakeTile(const Ptr<RewardEntry>& entry)
{
    const Ref<GachaContainerTileScript> tile = Instantiate(GachaContainerPrefab, TileGrid);
    tile->Populate(entry, PosterTileMode::PosterReveal, /*isSummary=*/false);
    tile->RevealContent(/*onGrid=*/false);
    return tile;
}

std::string GachaResultController::GetTitle(const ScreenInfo& info) const
{
    if (info.KeyExists("IsInventory") || isSBG) return ZQXLocalization::Get("!!R26_GRAB_BAG_SUMMARY");
    const Ref<GachaSequenceController> room = GachaSequenceController::Instance();
    const Ptr<GachaEventStatus> event = room ? room->GetCurrentGachaEvent() : nullptr;
    return event && event->Event ? ZQXLocalization::Get(event->Event->Name) : "";
}
