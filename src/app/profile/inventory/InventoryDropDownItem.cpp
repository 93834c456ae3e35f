#include "app/profile/inventory/InventoryDropDownItem.h"

#include "app/profile/inventory/InventoryController.h"
#include "core/OptionalFields.h"
#include "engine/audio/AudioClip.h"
#include "engine/ui/Text.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"

DESCRIBE(InventoryDropDownItem)
{
    FIELDS(mLabel, mStackObj, clickSound)
    OPTIONAL_FIELDS(inventoryController)
    BUTTONS(OnClickDropDownItem)
}

void InventoryDropDownItem::Populate(InventoryType type)
{
    if (!inventoryController) inventoryController = GetComponentAbove<InventoryController>(Inactive::Include);
    Type = type;
    Write(mLabel, GetInventoryTypeText(type));
    Switch(mStackObj, false);
}

void InventoryDropDownItem::OnClickDropDownItem()
{
    inventoryController->currentInventoryType = Type;
    inventoryController->Populate(true);
    PlayTween(inventoryController->DropDownHideTween);
    PlaySound(clickSound);
}
