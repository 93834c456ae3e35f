#include "factions/expeditions/TierUpItems.h"

#include "core/Follow.h"
#include "engine/core/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/expeditions/FactionMissionsData.h"
#include "factions/headquarters/DeveloperEvents.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/headquarters/FactionTiersData.h"
#include "items/InventoryItem.h"
#include "ui/TemplateParts.h"

DESCRIBE(TierUpItems) { FIELDS(places) }
DESCRIBE(TierUpItems::TierUpPlace) { FIELDS(place, icon, value) }

void TierUpItems::Populate(const FactionMissionsData& mission)
{
    const bool isTierUp = mission.MissionType == FactionMissionsData::MissionTypeType::TierUp;
    GetObject().SetActive(isTierUp && FactionManager::Instance() && FactionManager::Instance()->nextTierData());
}

void TierUpItems::OnEnabled()
{
    if (!FactionManager::Instance()) return;
    Follow(this, FactionManager::Instance()->PlayerFaction->playerFactionInventorydata.onUpdateData, &TierUpItems::ShowAmounts);
    Follow(this, ICMultiplayerEvent::onProcessCheatFactionTierUpItems, &TierUpItems::ShowAmounts);
    ShowAmounts();
}

void TierUpItems::ShowAmounts()
{
    const FactionManager& factions = *FactionManager::Instance();
    const Ptr<FactionTiersData> next = factions.nextTierData();
    const size_t items = next ? std::min(next->UpgradeItemType.size(), next->UpgradeItemValue.size()) : 0;
    for (size_t i = 0; i < places.size(); ++i) {
        Switch(places[i].place, i < items);
        if (i >= items) continue;
        const int have = factions.GetTokenCount(next->UpgradeItemType[i]), need = next->UpgradeItemValue[i];
        places[i].value->SetText(Format("<color={0}>{1}</color>/{2}", have < need ? "red" : "green", have, need));
        InventoryItem(next->UpgradeItemType[i]).LoadItemTextureToImage(places[i].icon);
    }
}
