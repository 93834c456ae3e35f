#include "factions/expeditions/FactionMissionClaimRewardItem.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "core/FactionR23Util.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/headquarters/FactionMerchItemData.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagMode.h"
#include "items/InventoryItem.h"
#include "ui/stack/UIManager.h"
#include "ui/text/Grouped.h"

DESCRIBE(FactionMissionClaimRewardItem)
{
    FIELDS(tileImage, itemName, itemQuantity)
    BUTTONS(ShowGrabBagInfo)
}

void FactionMissionClaimRewardItem::Populate(const Ptr<FactionMerchItemData>& row)
{
    merchItemData = row;
    const Ptr<GrabBagData> bag = GrabBagDataManager::Instance().GetData(row->MerchItemID);
    const InventoryItem item(row->MerchItemID);
    itemNameUnlocalize = bag ? bag->DisplayName : item.GetItemName();
    itemName->SetText(ZQXLocalization::Get(itemNameUnlocalize));
    itemQuantity->SetText("x" + Grouped(row->Quantity));
    if (bag) ZQXResourceManager::LoadOnDemandLooseTextureToImage(bag->BagTexture, tileImage);
    else item.LoadItemTextureToImage(tileImage);
}

void FactionMissionClaimRewardItem::ShowGrabBagInfo()
{
    if (!merchItemData || !UIManager::Instance()->IsIdle()) return;
    const Ptr<GrabBagData> row = GrabBagDataManager::Instance().GetData(merchItemData->MerchItemID);
    if (!row) {
        const InventoryItem item(merchItemData->MerchItemID);
        return InventoryModalsScript::ShowGeneric({.texturePath = item.GetItemTexturePath(),
            .title = item.GetItemName(),
            .description = item.GetItemDescription(),
            .amount = merchItemData->Quantity});
    }
    const auto bag = New<GrabBag>();
    bag->Populate(row->ID, row, 1);
    UIManager::Instance()->QueuePush("frontEnd_grabBag", New<ScreenInfo>(ScreenInfo{{"grabbag", GrabBagInfo::OfAvailable(bag)},
                                                             {"grabbag_mode", GrabBagMode::FactionBonusObjectivePossibleReward}}));
}

DESCRIBE(FactionBonusobjectivePossibleRewardTileScript) { FIELDS(priceText, timeText, itemTagsText, tagMark) }

void FactionBonusobjectivePossibleRewardTileScript::Populate(const Ptr<FactionMerchItemData>& row)
{
    FactionMissionClaimRewardItem::Populate(row);
    priceText->SetText(Grouped(row->PriceInFactionCredits));
    timeText->SetText(FactionR23Util::BuildSeasonDaysString(uint32_t(row->ExpireAfterRestockSeconds)));
    FactionMerchItemData::ShowTag(row->Tags, tagMark, itemTagsText);
}
