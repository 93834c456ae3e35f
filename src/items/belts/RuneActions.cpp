// RuneInventoryScreen_R39: putting runes on and taking them off, and selling them. What costs something is asked first.
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/RuneInventoryRows.h"
#include "items/belts/RuneInventoryScreen_R39.h"
#include "items/belts/RuneItem_R39.h"
#include "items/belts/SellRuneConfirmPopup_R39.h"
#include "items/belts/SellRunePanel_R39.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/popups/ToastController.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using Runes = List<Ptr<RuneItem_R39>>;

static const Ptr<BeltRuneManager_R39>& Holdings() { return BeltRuneManager_R39::GetBeltRuneManager(); }
static void Tell(std::string_view key) { ToastController::ShowInformationalToast(ZQXLocalization::Get(key)); }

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

void RuneInventoryScreen_R39::EquipRune(const Ptr<RuneItem_R39>& rune)
{
    if (!beltItem) return Tell("!!R39_EQUIP_STRAP_FIRST_TO_EQUIP_PLATES");
    const Ptr<BeltSlot_R39> slot = rune->data ? beltItem->GetSlot(rune->data->SlotID) : nullptr;
    if (!slot || slot->SlotStatus == BeltSlotStatus::Unavailable) return Tell("!!R39_STRAP_NOT_HAVE_SLOT_ID");
    if (slot->SlotStatus == BeltSlotStatus::Locked) return Tell("!!R39_REINFORCE_STRAP_TO_UNLOCK_SLOT");
    if (slot->RuneID == rune->ID) return Tell("!!R39_ALREADY_EQUIPED_RUNE");

    const Ptr<RuneItem_R39> replaced = slot->CurrentRune();
    const Callback<> send = [rune, replaced, belt = beltItem] { Holdings()->EquipRune(rune, replaced, belt); };
    const int cost = rune->UnequipCost() + (replaced ? replaced->UnequipCost() : 0);
    if (replaced)
        UnEquipRuneConfirmPopup_R41::ShowConfirmPopup(
            "!!R39_MEDAL_INV_REPLACE_TITLE", "!!RUNE_REPLACE_DESC", rune->CurrencyID(), cost, send, {replaced, rune});
    else if (rune->IsEquiped()) {
        const auto [title, words] = DescribeMove(*rune);
        UnEquipRuneConfirmPopup_R41::ShowConfirmPopup(title, words, rune->CurrencyID(), cost, send, {rune});
    } else send();
}

void RuneInventoryScreen_R39::RemoveRune(const Ptr<RuneItem_R39>& rune)
{
    UnEquipRuneConfirmPopup_R41::ShowConfirmPopup("!!R39_REMOVE_RUNE_TITLE", "!!R41_STRAP_REMOVE_MEDAL_CONFIRMATION_DESC",
        rune->CurrencyID(), rune->UnequipCost(), [rune] { Holdings()->UnequipRune(rune, nullptr); }, {rune});
}

void RuneInventoryScreen_R39::OnRuneEquipOrUnequip(const Ptr<RuneItem_R39>&, bool isEquip)
{
    PlaySound(isEquip ? "Sounds/Equip" : "Sounds/Drop");
    if (isEquip) UnSelectRune();
    RedrawSlots();
    RefreshScrollViewUI(/*keepPosition=*/true);
    if (isEquip) PlayTween(equipTween);
}

// ---- Selling

int64_t RuneInventoryScreen_R39::PriceOf(const Runes& runes)
{
    int64_t sum = 0;
    for (const Ptr<RuneItem_R39>& rune : runes)
        if (rune->data) sum += rune->data->SellingPrice();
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
    isMultipleSelect = true;
    Select(!lstSelectedRune.empty() && lstSelectedRune[0]->IsCanSell() ? lstSelectedRune : Runes());
    ShowSale();
}

void RuneInventoryScreen_R39::EndSale()
{
    isMultipleSelect = false;
    const Ptr<RuneItem_R39> last = lstSelectedRune.empty() ? nullptr : Holdings()->GetRuneItem(lstSelectedRune.back()->ID);
    Select(last ? Runes({last}) : Runes());
    ShowSale();
}

void RuneInventoryScreen_R39::ShowSale()
{
    Switch(sellRunePanel, isMultipleSelect);
    Switch(equipedRunePanelDetailScript, !isMultipleSelect);
    ShowTitle();
    sellRunePanel->onSold = Bind(this, &RuneInventoryScreen_R39::OnSold);
    sellRunePanel->UpdateListSell(lstSelectedRune);
}

// The chosen one, in a sale the one that was chosen last.
void RuneInventoryScreen_R39::ShowSelection()
{
    selectedRunePanelDetailScript->Populate(
        beltItem, lstSelectedRune.empty() ? nullptr : lstSelectedRune.back(), Bind(this, &RuneInventoryScreen_R39::OnRuneDetalAction));
    if (isMultipleSelect) {
        selectedRunePanelDetailScript->HideButtons();
        ShowSale();
    }
    for (const Ref<SceneObject>& cell : scroller->GetActiveCells())
        if (const auto row = cell->GetComponent<RuneInventoryRowScript_R39>()) row->UpdateSelectedStatus();
}

void RuneInventoryScreen_R39::OnSold()
{
    PlaySound("Sounds/Coins");
    EndSale();
}
