#include "items/belts/StrapInfoController_R48.h"

#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltRuneWelcomePopupController_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/plates/SellRuneConfirmPopup_R39.h"
#include "items/belts/StrapDetail_R48.h"
#include "items/belts/StrapEquipController_R48.h"
#include "items/belts/StrapMassSellController_R48.h"
#include "items/belts/StrapReinforceController_R48.h"
#include "items/ItemEvents.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/PlaySound.h"
#include "ui/popups/Tell.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(StrapInfoController_R48)
{
    TEMPLATE("Prefabs/frontEnd_strap_info_r48");
    FIELDS(strapDetail, reinforceCost, sellingPrice)
    FIELDS(sellButton, equipButton, replaceButton, takeOffButton, reinforceButton)
    OPTIONAL_FIELDS(equipVfx, reinforceVfx)
    BUTTONS(OnReinforceClick, OnSellBeltClick, OnClickEquip, OnClickReplaceBelt, OnClickTakeOff, OnTapQuestionMark)
}

static const Ptr<BeltRuneManager_R39>& Holdings() { return BeltRuneManager_R39::GetBeltRuneManager(); }

Routine StrapInfoController_R48::PushRoutine(Ptr<ScreenInfo> info)
{
    PopulateData(info->Get<Ptr<BeltItem_R39>>(BELT_ITEM), info->TryGet<Ptr<WrestlerItem>>(TARGET_WRESTLER));
    co_await UIScreen::PushRoutine(info);
}

void StrapInfoController_R48::PopulateData(const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& wrestler)
{
    beltItem = belt;
    targetWrestler = wrestler;
    UpdateUI();
}

void StrapInfoController_R48::OnFocus(const std::string& previousScreenShortName)
{
    if (const Ptr<BeltItem_R39> worn = targetWrestler ? Holdings()->GetSsBelt(*targetWrestler) : nullptr) beltItem = worn;
    UpdateUI();
    if (std::exchange(equipUpdate, false)) PlayTween(equipVfx);
    UIScreen::OnFocus(previousScreenShortName);
}

void StrapInfoController_R48::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onBeltDataUpdated, &StrapInfoController_R48::OnBeltDataUpdated);
}

void StrapInfoController_R48::UpdateUI()
{
    if (!beltItem) return;
    if (const Ptr<BeltItem_R39> held = Holdings()->GetBeltItemById(beltItem->ID)) beltItem = held; // they may have been read anew
    const Ptr<BeltRarityData> rarity = beltItem->BeltRarityData();
    if (!rarity) return;
    const bool isWorn = beltItem->IsBeltEquipped(), canUnlock = beltItem->CanUnlockSlot();
    Switch(equipButton, !isWorn);
    Switch(replaceButton, isWorn);
    Switch(takeOffButton, isWorn);
    equipButton->SetInteractable(
        targetWrestler ? beltItem->IsSSWearable(*targetWrestler) && Holdings()->isSsCanEquipBelt(*targetWrestler, beltItem.get())
                       : beltItem->IsSSWearable());
    SetLook(sellButton, !isWorn && beltItem->GetFilledSlotCount() == 0);
    Write(sellingPrice, Grouped(rarity->SellingPrice));
    strapDetail->Populate(beltItem);
    Switch(reinforceVfx, canUnlock && !beltItem->beltBonus);
    SetLook(reinforceButton, canUnlock);
    Switch(reinforceCost->GetObject().GetParent(), canUnlock);
    Write(reinforceCost, Grouped(beltItem->UnlockPrice()));
}

// ---- What can be done

void StrapInfoController_R48::OnReinforceClick()
{
    if (!beltItem->CanUnlockSlot()) return Toast("!!R39_STRAP_FULLY_REINFORCED");
    StrapReinforceController_R48::ShowStrapEquipPopup(beltItem, Bind(this, &StrapInfoController_R48::ReinforceCallback));
}

void StrapInfoController_R48::ReinforceCallback(bool success)
{
    if (success) UpdateUI();
}

void StrapInfoController_R48::OnSellBeltClick()
{
    if (beltItem->GetFilledSlotCount() > 0) return Toast("!!R39_NEED_REMOVE_ALL_RUNE_BEFORE_DUSTING_BELT");
    if (beltItem->IsBeltEquipped()) return Toast("!!R48_STRAP_EQUIPPED_NOT_ABLE_TO_SELL");
    const Ptr<BeltRarityData> rarity = beltItem->BeltRarityData();
    SellRuneConfirmPopup_R39::ShowConfirmPopup("!!R39_DUST_BELT_CONFIRM_POPUP_TITLE", StrapMassSellController_R48::DescribeSale({beltItem}),
        "StrapCurrency", rarity ? rarity->SellingPrice : 0, Bind(this, &StrapInfoController_R48::OnConfirmSellBelt));
}

void StrapInfoController_R48::OnConfirmSellBelt()
{
    Holdings()->DustingBelts({beltItem}, Bind(this, &StrapInfoController_R48::SellBeltCallback));
}

void StrapInfoController_R48::SellBeltCallback(bool success, const Value&)
{
    if (!success) return UpdateUI();
    PlaySound("Sounds/Coins");
    Toast("!!R481_SELL_STRAP_TOAST");
    StartRoutine(CloseWhenOnTop(this));
}

void StrapInfoController_R48::OnClickEquip()
{
    if (!targetWrestler)
        return StrapEquipController_R48::ShowStrapEquipPopup(beltItem, Bind(this, &StrapInfoController_R48::EquipBeltCallback));
    StrapEquipController_R48::ReplaceBelt(beltItem, targetWrestler, Bind(this, [](StrapInfoController_R48& self, bool success) {
        if (success) PlayTween(self.equipVfx);
        self.UpdateUI();
    }));
}

void StrapInfoController_R48::EquipBeltCallback(bool success)
{
    equipUpdate = success;
    UIManager::Instance()->QueuePopToScreen<StrapInfoController_R48>();
}

void StrapInfoController_R48::OnClickReplaceBelt()
{
    UIManager::Instance()->QueuePush("frontEnd_belt_inventory", New<ScreenInfo>(ScreenInfo{{"currentWrestler", beltItem->wrestlerItem()}}));
}

void StrapInfoController_R48::OnClickTakeOff()
{
    if (const Ptr<WrestlerItem> wearer = beltItem->wrestlerItem())
        StrapEquipController_R48::ReplaceBelt(beltItem, wearer, Bind(this, [](StrapInfoController_R48& self, bool) { self.UpdateUI(); }));
}

void StrapInfoController_R48::OnTapQuestionMark() { BeltRuneWelcomePopupController_R39::Show(BeltTutorial::Overview); }
