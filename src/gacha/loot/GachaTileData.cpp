#include "gacha/loot/GachaTileData.h"

#include "events/contests/superstars/CSSManager_R44.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/GachaEventData.h"

std::string GachaTileData::GetPrefabName() const
{
    const bool hasOwn = eventStatus && !eventStatus->Event->PanelPrefab.empty();
    return hasOwn ? eventStatus->Event->PanelPrefab : "frontEnd_gacha_tile";
}

int GachaTileData::Priority() const
{
    if (eventStatus) return eventStatus->Event->Priority;
    const Ptr<SBGEventData> row = sbgDataRes ? SBGEventDataManager::Instance().GetData(sbgDataRes->ID) : nullptr;
    return row ? row->Priority : 0;
}

std::string_view GachaTileData::EventID() const { return eventStatus ? std::string_view(eventStatus->Event->ID) : std::string_view(); }

void GachaTileData::UpdateCSSRBEData()
{
    if (!eventStatus || !eventStatus->Active) return;
    CSSRBEEvents = eventStatus->Event->GetCSSRbeList();
    CSSManager_R44::SortInLootStore(CSSRBEEvents);
}
