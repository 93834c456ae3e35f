#include "items/belts/BeltInventoryDetail_R39.h"

#include "app/home/ScreenQueries.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltInventoryController_R39.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/BeltSlotTileController_R39.h"
#include "items/belts/ButtonSpriteController_R39.h"
#include "items/belts/plates/NonBuffRuneEffectTile_R39.h"
#include "items/belts/plates/RuneDetail_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneTooltipDisplay_R39.h"
#include "items/belts/StrapStatsInfo_R48.h"
#include "items/InventoryItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/Tell.h"
#include "ui/TemplateParts.h"

DESCRIBE(BeltInventoryDetail_R39)
{
    TEMPLATE("Prefabs/Belts/Detail");
    FIELDS(objEmptyBeltSlot, objBeltDetails, emptyWords, words, beltItemDisplay, slotParent, slotTemplate, beltBonusTile, setBonusesTile,
        bonuses, runeDetail)
    OPTIONAL_FIELDS(buttons, ButtonEquip, ButtonReinforge, ButtonDust, lblButtonEquip, runeTooltipDisplay)
    BUTTONS(OnClickEquip, OnclickReinfoce, OnDustingClicked)
}

static Ref<BeltInventoryController_R39> Inventory() { return FindOnStack<BeltInventoryController_R39>(); }

// ---- What it shows

void BeltInventoryDetail_R39::Populate(const Ptr<BeltItem_R39>& belt, const std::string& otherwise)
{
    HideAllData();
    currentBelt = belt;
    currentState = belt ? BeltDetailSlotState::Filled : BeltDetailSlotState::Empty;
    Switch(objBeltDetails, bool(belt));
    Switch(objEmptyBeltSlot, !belt);
    Switch(buttons, bool(belt));
    if (runeTooltipDisplay) runeTooltipDisplay->CheckAvailTooltip();
    if (!belt) return Write(emptyWords, otherwise);
    beltItemDisplay->Populate(belt, [belt] { BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(New<InventoryItem>(belt)); });
    Switch(bonuses, NonBuffRuneEffectTile_R39::ShowBonuses(*belt, beltBonusTile, setBonusesTile));
    const std::string sums = StrapStatsInfo_R48::DescribeStats(*belt);
    const bool hasBonus = belt->beltBonus || !belt->RuneSets.empty();
    Write(words, sums.empty() && !hasBonus ? ZQXLocalization::Get("!!R39_BELT_STATS_NO_BONUSES_TITLE") : sums);
    ShowPlates();
    ShowButtons();
}

void BeltInventoryDetail_R39::Populate(const Ptr<RuneItem_R39>& rune)
{
    HideAllData();
    Switch(runeDetail, true);
    runeDetail->Populate(rune);
}

void BeltInventoryDetail_R39::HideAllData()
{
    for (const Ref<SceneObject>& part : {objBeltDetails, objEmptyBeltSlot, buttons}) Switch(part, false);
    Switch(runeDetail, false);
}

void BeltInventoryDetail_R39::ShowPlates()
{
    Empty(slotParent);
    for (const Ptr<BeltSlot_R39>& slot : currentBelt->Slots)
        Instantiate(slotTemplate, slotParent)
            ->GetComponent<BeltSlotTileController_R39>()
            ->Populate(slot, Bind(this, [](BeltInventoryDetail_R39& self, Ref<BeltSlotTileController_R39> tapped) {
                self.OnShowRuneTooltipInfoClicked(tapped->SlotData()->SlotID);
            }));
}

// What leads nowhere looks so.
void BeltInventoryDetail_R39::ShowButtons()
{
    const Ref<BeltInventoryController_R39> screen = Inventory();
    const Ptr<WrestlerItem> wearer = screen ? screen->Wrestler() : nullptr;
    if (!wearer || !ButtonEquip) return;
    const bool isWorn = currentBelt->WresterID == wearer->Form->ID;
    Write(lblButtonEquip, ZQXLocalization::Get(isWorn ? "!!STRAP_TAKE_OFF" : "!!STRAP_PUT_ON"));
    ButtonEquip->UpdateButtonSprite(
        isWorn || (BeltRuneManager_R39::isSsCanEquipBelt(*wearer, currentBelt.get()) && currentBelt->IsSSWearable(*wearer)));
    ButtonReinforge->UpdateButtonSprite(currentBelt->CanUnlockSlot());
    ButtonDust->UpdateButtonSprite(!currentBelt->IsBeltEquipped() && currentBelt->TotalRuneEquipped() == 0);
}

// ---- What can be done

void BeltInventoryDetail_R39::OnClickEquip()
{
    const Ref<BeltInventoryController_R39> screen = Inventory();
    if (screen && currentBelt && screen->Wrestler())
        screen->OnEquipOrUnEquipBeltClicked(/*isEquip=*/currentBelt->WresterID != screen->Wrestler()->Form->ID);
}

void BeltInventoryDetail_R39::OnclickReinfoce()
{
    const Ref<BeltInventoryController_R39> screen = Inventory();
    if (!currentBelt || !screen) return;
    if (currentBelt->CanUnlockSlot()) screen->DisplayReinforceStrapScreen(currentBelt);
    else Toast("!!R39_STRAP_FULLY_REINFORCED");
}

void BeltInventoryDetail_R39::OnDustingClicked()
{
    if (!currentBelt) return;
    if (currentBelt->TotalRuneEquipped() > 0) return Toast("!!R39_NEED_REMOVE_ALL_RUNE_BEFORE_DUSTING_BELT");
    if (currentBelt->IsBeltEquipped()) return Toast("!!R48_STRAP_EQUIPPED_NOT_ABLE_TO_SELL");
    if (const Ref<BeltInventoryController_R39> screen = Inventory()) screen->OnDustingBeltClicked();
}

void BeltInventoryDetail_R39::OnShowRuneTooltipInfoClicked(const std::string& slotId)
{
    const Ptr<BeltSlot_R39> slot = currentBelt ? currentBelt->GetSlot(slotId) : nullptr;
    if (!slot || slot->SlotStatus != BeltSlotStatus::Filled || !runeTooltipDisplay) return;
    Ref<SceneObject> anchor;
    for (const Ref<BeltSlotTileController_R39>& tile : slotParent->GetComponentsBelow<BeltSlotTileController_R39>())
        if (tile->SlotData() == slot) anchor = &tile->GetObject();
    runeTooltipDisplay->Populate(slot->CurrentRune(), anchor);
}
