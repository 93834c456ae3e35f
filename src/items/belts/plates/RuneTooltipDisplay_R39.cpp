#include "items/belts/plates/RuneTooltipDisplay_R39.h"

#include "app/home/ScreenQueries.h"
#include "engine/scene/Transform.h"
#include "items/belts/BeltInventoryController_R39.h"
#include "items/belts/plates/RuneDetail_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "ui/TemplateParts.h"

DESCRIBE(RuneTooltipDisplay_R39)
{
    TEMPLATE("Prefabs/Belts/Tip");
    FIELDS(objTooltipRoot, objTooltipShadow, rectArrow, RuneDetailR39)
    BUTTONS(OnRemoveButtonClicked, HideTooltip)
}

void RuneTooltipDisplay_R39::Populate(const Ptr<RuneItem_R39>& rune, const Ref<SceneObject>& anchor)
{
    const std::string slot = rune && rune->data ? rune->data->SlotID : "";
    const bool isOther = slot != currentSlotID;
    currentSlotID = isOther ? slot : "";
    currentRuneItem = isOther ? rune : nullptr;
    Show(isOther && currentRuneItem);
    if (!isOther || !currentRuneItem) return;
    if (anchor) {
        Vector3 place = rectArrow->GetTransform().GetPosition();
        place.x = anchor->GetTransform().GetPosition().x;
        rectArrow->GetTransform().SetPosition(place);
    }
    RuneDetailR39->Populate(rune);
}

void RuneTooltipDisplay_R39::Show(bool shown)
{
    Switch(objTooltipRoot, shown);
    Switch(objTooltipShadow, shown);
}

void RuneTooltipDisplay_R39::OnRemoveButtonClicked()
{
    const Ref<BeltInventoryController_R39> screen = FindOnStack<BeltInventoryController_R39>();
    if (screen && currentRuneItem) screen->AskToRemoveRune(currentRuneItem);
}

void RuneTooltipDisplay_R39::CheckAvailTooltip()
{
    if (!currentRuneItem || !currentRuneItem->IsEquiped()) HideTooltip();
}

void RuneTooltipDisplay_R39::HideTooltip()
{
    currentSlotID = "";
    currentRuneItem = nullptr;
    Show(false);
}
