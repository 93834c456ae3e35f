// RuneInventoryScreen_R39: putting runes on and taking them off, and selling them. What costs something is asked first.
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneCurrencyController_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/BeltSlotTileController_R39.h"
#include "items/belts/plates/RuneConfirmPanels_R39.h"
#include "items/belts/plates/RuneInventoryRows.h"
#include "items/belts/plates/RuneInventoryScreen_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/SellRuneConfirmPopup_R39.h"
#include "items/belts/plates/SellRunePanel_R39.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/PlaySound.h"
#include "ui/popups/Tell.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using Runes = List<Ptr<RuneItem_R39>>;

static const Ptr<BeltRuneManager_R39>& Holdings() { return BeltRuneManager_R39::GetBeltRuneManager(); }

// ---- Putting on

// Who loses it, in words: the superstar who wears the other belt, if anybody does.
static std::pair<std::string, std::string> DescribeMove(const RuneItem_R39& rune)
{
    const Ptr<BeltItem_R39> belt = rune.BeltItem();
    const Ptr<WrestlerItem> wearer = belt ? belt->wrestlerItem() : nullptr;
    if (!wearer) return {"!!R41_STRAP_REMOVE_MEDAL_CONFIRMATION_TITLE", ZQXLocalization::Get("!!R41_STRAP_REMOVE_MEDAL_CONFIRMATION_DESC")};
    const std::string name(wearer->Form->Name());
    return {"!!R41_REEQUIP_MEDAL_CONFIRMATION_TITLE", ZQXLocalization::Fill("!!R41_REEQUIP_MEDAL_CONFIRMATION_DESC", name, name)};
}

void RuneInventoryScreen_R39::EquipRune(const Ref<RunePanelDetail_R39>& panel)
{
    if (!beltItem) return Toast("!!R39_EQUIP_STRAP_FIRST_TO_EQUIP_PLATES");
    const Ptr<RuneItem_R39> rune = panel->RuneItem();
    const Ptr<BeltSlot_R39> slot = rune && rune->data ? beltItem->GetSlot(rune->data->SlotID) : nullptr;
    if (!slot || slot->SlotStatus == BeltSlotStatus::Unavailable) return Toast("!!R39_STRAP_NOT_HAVE_SLOT_ID");
    if (slot->SlotStatus == BeltSlotStatus::Locked) return Toast("!!R39_REINFORCE_STRAP_TO_UNLOCK_SLOT");
    if (slot->RuneID == rune->ID) return Toast("!!R39_ALREADY_EQUIPED_RUNE");

    const Ptr<RuneItem_R39> inSlot = slot->CurrentRune();
    isReplaseRune = bool(inSlot);
    if (isReplaseRune) {
        replaceRunePanel->Populate(rune, inSlot, beltItem, this);
        return ShowRuneConfirm(CONFIRM_TYPE::REPLACE);
    }
    if (!rune->IsEquiped()) return Holdings()->EquipRune(rune, nullptr, beltItem);
    const auto [title, words] = DescribeMove(*rune);
    UnEquipRuneConfirmPopup_R41::ShowConfirmPopup(ZQXLocalization::Get(title), words, rune->CurrencyID(), rune->UnequipCost(),
        [rune, belt = beltItem] { Holdings()->EquipRune(rune, nullptr, belt); }, {rune});
}

void RuneInventoryScreen_R39::RemoveRune()
{
    const Ptr<RuneItem_R39> rune = selectedSlotTile ? selectedSlotTile->SlotData()->CurrentRune() : nullptr;
    if (!rune) return;
    removeRunePanel->Populate(rune, this);
    ShowRuneConfirm(CONFIRM_TYPE::REMOVE);
}

void RuneInventoryScreen_R39::OnRuneEquipOrUnequip(const Ptr<RuneItem_R39>& rune, bool isEquip)
{
    if (isEquip) UpdateDetailPanelAffterEquip(rune);
    else UpdateDetailPanelAffterUnequip(rune);
    RefreshScrollViewUI(/*refetch=*/true, /*keepPosition=*/true);
}

// The new rune pushes the old one out of the question, which then goes.
void RuneInventoryScreen_R39::UpdateDetailPanelAffterEquip(const Ptr<RuneItem_R39>&)
{
    PlaySound("Sounds/Equip");
    UnSelectRune();
    RedrawSlots();
    if (isReplaseRune) StartRoutine(ShowReplacement());
    else PlayTween(equipTween);
}

Routine RuneInventoryScreen_R39::ShowReplacement()
{
    co_await PlayToEnd(replaceTween);
    HideRuneConfirm(/*success=*/false);
}

void RuneInventoryScreen_R39::UpdateDetailPanelAffterUnequip(const Ptr<RuneItem_R39>&) { StartRoutine(ShowRemoval()); }

// The rune drops out of the question, and the question goes. Then the player sees the free place, and reads in passing what was done.
Routine RuneInventoryScreen_R39::ShowRemoval()
{
    const InputLock::Hold lock;
    PlaySound("Sounds/Drop");
    co_await PlayToEnd(removeTween);
    HideRuneConfirm(/*success=*/false);
    co_await Until([this] { return !confirmHideTween->AnyTweenPlaying(); });
    if (removeTween) removeTween->ResetToBeginning();
    RedrawSlots();
    PlayTween(removedTextTween);
}

// ---- What is asked within the screen

void RuneInventoryScreen_R39::ShowRuneConfirm(CONFIRM_TYPE type)
{
    currentConfirmObj = type;
    if (runeCurrencyController) runeCurrencyController->RefreshUi();
    const bool isSale = type == CONFIRM_TYPE::SELL;
    Switch(confirmRoot, !isSale);
    Switch(replaceRunePanel, type == CONFIRM_TYPE::REPLACE);
    Switch(removeRunePanel, type == CONFIRM_TYPE::REMOVE);
    for (const Ref<UITweenController>& tween : {replaceTween, removeTween})
        if (tween) tween->ResetToBeginning(); // the last one may have been cut short
    if (isSale) UpdateUiWhenShowSellPanel(true);
    PlayTween(isSale ? sellShowTween : confirmShowTween);
    UpdateScreenTitle();
}

void RuneInventoryScreen_R39::HideRuneConfirm(bool success)
{
    const CONFIRM_TYPE type = std::exchange(currentConfirmObj, CONFIRM_TYPE::NONE);
    if (type == CONFIRM_TYPE::NONE) return;
    if (type == CONFIRM_TYPE::SELL) HideSellRunePanel(success);
    else
        confirmHideTween->PlayWithCallback(Bind(this, [](RuneInventoryScreen_R39& self) {
            Switch(self.confirmRoot, self.currentConfirmObj == CONFIRM_TYPE::REMOVE || self.currentConfirmObj == CONFIRM_TYPE::REPLACE);
        }));
    UpdateScreenTitle();
}

void RuneInventoryScreen_R39::UpdateUiWhenShowSellPanel(bool shown)
{
    Switch(sellRunePanel, shown);
    Switch(equipedRunePanelDetailScript, !shown);
    Switch(moreRoomSign, !shown && !skillRuneInventory);
}

// ---- Selling

int64_t RuneInventoryScreen_R39::PriceOf(const Runes& runes)
{
    int64_t sum = 0;
    for (const Ptr<RuneItem_R39>& rune : runes)
        if (rune && rune->data) sum += rune->data->SellingPrice();
    return sum;
}

std::string RuneInventoryScreen_R39::DescribeSale(const Runes& runes)
{
    int polished = 0, best = 0;
    for (const Ptr<RuneItem_R39>& rune : runes) {
        polished += rune->Level > 1;
        best = std::max(best, rune->Level);
    }
    std::string text =
        ZQXLocalization::Fill("!!RUNES_LOST", runes.Count()) + " " + ZQXLocalization::Get("!!R39_DUST_RUNE_CONFIRM_POPUP_DESC");
    if (polished > 0) text += "\n" + ZQXLocalization::Fill("!!RUNES_LOST_POLISHED", polished, best);
    return text;
}

void RuneInventoryScreen_R39::OnClickSell()
{
    if (skillRuneInventory || isActiveInUseFilter || currentShowingRuneCount == 0) return;
    if (!lstSelectedRune.empty() && lstSelectedRune[0]->IsEquiped()) UnSelectRune();
    OnSellRune();
}

// A rune that was chosen before is the first that goes.
void RuneInventoryScreen_R39::OnSellRune()
{
    isMultipleSelect = true;
    sellRunePanel->Populate(lstSelectedRune, this);
    ShowRuneConfirm(CONFIRM_TYPE::SELL);
    ShowSelection();
}

void RuneInventoryScreen_R39::HideSellRunePanel(bool success)
{
    isMultipleSelect = false;
    StartRoutine(EndSale(success));
    if (success) return;
    const Ptr<RuneItem_R39> last = lstSelectedRune.empty() ? nullptr : Holdings()->GetRuneItem(lstSelectedRune.back()->ID);
    Select(last ? Runes({last}) : Runes());
}

// The panel goes. When something was sold, the player then reads in passing how much.
Routine RuneInventoryScreen_R39::EndSale(bool success)
{
    const InputLock::Hold lock;
    if (success) Write(soldLabel, ZQXLocalization::Fill("!!R39_SOLD", lstSelectedRune.Count()));
    co_await PlayToEnd(sellHideTween);
    UpdateUiWhenShowSellPanel(false);
    if (!success) co_return;
    PlaySound("Sounds/Coins");
    UnSelectRune();
    PlayTween(soldTween);
}

// The chosen one, in a sale the one that was chosen last.
void RuneInventoryScreen_R39::ShowSelection()
{
    selectedRunePanelDetailScript->Populate(
        beltItem, lstSelectedRune.empty() ? nullptr : lstSelectedRune.back(), Bind(this, &RuneInventoryScreen_R39::OnRuneDetalAction));
    if (isMultipleSelect) {
        selectedRunePanelDetailScript->HideButtons();
        sellRunePanel->UpdateListSell(lstSelectedRune);
    }
    for (const Ref<SceneObject>& cell : scroller->GetActiveCells())
        if (const auto row = cell->GetComponent<RuneInventoryRowScript_R39>()) row->UpdateSelectedStatus();
}
