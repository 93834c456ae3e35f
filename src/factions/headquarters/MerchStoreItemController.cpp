#include "factions/headquarters/MerchStoreItemController.h"

#include "engine/core/DateTime.h"
#include "engine/ui/Text.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/headquarters/MerchStoreItemDetails.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/CountdownController_R44.h"
#include "ui/text/Grouped.h"

DESCRIBE(MerchStoreItemController)
{
    FIELDS(timer, itemName, itemQuantity, itemPrice, itemIconSprite, tagMark, itemTagsText)
    BUTTONS(OnClickButtonBuy)
}

void MerchStoreItemController::OnFirstFrame()
{
    timer->timed += Bind(this, [](MerchStoreItemController& self) { OnMerchItemExpired(self.MerchStoreItemData); });
}

void MerchStoreItemController::Populate(const Ptr<MerchStoreItemResponseData>& item)
{
    MerchStoreItemData = item;
    const Ptr<FactionMerchItemData> row = item->Row();
    Write(itemName, row->Name());
    Write(itemQuantity, "x" + Grouped(row->Quantity));
    Write(itemPrice, Grouped(row->PriceInFactionCredits));
    row->LoadPictureToImage(itemIconSprite);
    MerchStoreItemDetails::ShowTag(*item, tagMark, itemTagsText);
    timer->SetEndTime(DateTime::FromUnix(item->EndTime()));
}

void MerchStoreItemController::OnClickButtonBuy()
{
    const UIManager& stack = *UIManager::Instance();
    if (stack.IsIdle()) // a hasty second press comes while the next screen is on its way
        UIManager::Instance()->QueuePush(
            MerchStoreItemDetails::templateName, New<ScreenInfo>(ScreenInfo{{MerchStoreItemDetails::kItem, MerchStoreItemData}}));
}
