#include "items/belts/StrapInfoController_R48.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltGeneratorData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltRuneWelcomePopupController_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/BeltSlotTileController_R39.h"
#include "items/belts/RuneInventoryScreen_R39.h"
#include "items/belts/RuneItem_R39.h"
#include "items/belts/SellRuneConfirmPopup_R39.h"
#include "items/belts/StrapEquipController_R48.h"
#include "items/belts/StrapMassSellController_R48.h"
#include "items/belts/StrapReinforceController_R48.h"
#include "items/belts/StrapStatsInfo_R48.h"
#include "items/InventoryItem.h"
#include "items/ItemEvents.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(StrapInfoController_R48)
{
    TEMPLATE("Prefabs/frontEnd_strap_info_r48");
    FIELDS(strapDetail, strapName, wornBy, groups, effects, stats, reinforceCost, sellingPrice, platesLabel)
    FIELDS(sellButton, equipButton, replaceButton, takeOffButton, reinforceButton, platesButton, slotParent, slotTemplate)
    BUTTONS(OnReinforceClick, OnSellBeltClick, OnClickEquip, OnClickReplaceBelt, OnClickTakeOff, OnClickPlates, OnTapQuestionMark,
        OpenStrapDetail)
}

static const Ptr<BeltRuneManager_R39>& Holdings() { return BeltRuneManager_R39::GetBeltRuneManager(); }
static std::string Text(std::string_view key) { return ZQXLocalization::Get(key); }

void StrapInfoController_R48::OfferBest(const Ptr<WrestlerItem>& wrestler)
{
    for (const auto& [rarity, belts] : Holdings()->ListBeltByRarity())
        for (const Ptr<BeltItem_R39>& belt : belts)
            if (!belt->IsBeltEquipped() && belt->IsSSWearable(*wrestler) && Holdings()->isSsCanEquipBelt(*wrestler, belt.get()))
                return UIManager::Instance()->QueuePush(
                    "frontEnd_strap_info_r48", New<ScreenInfo>(ScreenInfo{{"belt_item", belt}, {"current_wrestler", wrestler}}));
    ToastController::ShowInformationalToast(Text("!!STRAP_NONE_FITS"));
}

Routine StrapInfoController_R48::PushRoutine(Ptr<ScreenInfo> info)
{
    PopulateData(info->Get<Ptr<BeltItem_R39>>("belt_item"), info->TryGet<Ptr<WrestlerItem>>("current_wrestler"));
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
    UIScreen::OnFocus(previousScreenShortName);
}

void StrapInfoController_R48::OnEnabled()
{
    ICMultiplayerEvent::onBeltDataUpdated += Bind(this, &StrapInfoController_R48::OnBeltDataUpdated);
}
void StrapInfoController_R48::OnDisabled()
{
    ICMultiplayerEvent::onBeltDataUpdated -= Bind(this, &StrapInfoController_R48::OnBeltDataUpdated);
}

// ---- What it says

static std::string DescribeWearers(const BeltItem_R39& belt, const BeltRarityData& rarity)
{
    std::string text = ZQXLocalization::Fill("!!R39_SS_STAR_REQUIREMENT", rarity.SSRestriction);
    for (const std::string& group : belt.Group) {
        const Ptr<EraAndStableData> stable = EraAndStableDataManager::Instance().GetData(group, true);
        if (group == "Male") text += "\n" + Text("!!R39_STRAP_GEN_POPUP_REQ_MALE_TXT");
        else if (group == "Female") text += "\n" + Text("!!R39_STRAP_GEN_POPUP_REQ_FEM_TXT");
        else if (stable) text += "\n" + ZQXLocalization::Fill("!!R39_STRAP_GEN_POPUP_SS_REQ_TXT", Text(stable->Name()));
    }
    return text;
}

void StrapInfoController_R48::ShowSlots()
{
    Empty(slotParent);
    BadgingSystemManager_R48::Runes free;
    for (const auto& [id, rune] : Holdings()->runeDict)
        if (rune->IsNew()) free.Add(rune);
    for (const Ptr<BeltSlot_R39>& slot : beltItem->Slots) {
        const bool isMarked =
            BadgingSystemManager_R48::HasInstance() && BadgingSystemManager_R48::Instance()->GetRosterBeltSlotBadgeState(*slot, free);
        Instantiate(slotTemplate, slotParent)
            ->GetComponent<BeltSlotTileController_R39>()
            ->Populate(slot, isMarked, Bind(this, &StrapInfoController_R48::OnClickBeltSlot));
    }
}

void StrapInfoController_R48::UpdateUI()
{
    if (!beltItem) return;
    if (const Ptr<BeltItem_R39> held = Holdings()->GetBeltItemById(beltItem->ID)) beltItem = held; // they may have been read anew
    const Ptr<BeltRarityData> rarity = beltItem->BeltRarityData();
    if (!rarity) return;
    const bool isWorn = beltItem->IsBeltEquipped();
    strapDetail->onClickWearer = [](Ref<WrestlerTileScript> tile) { StrapEquipController_R48::OpenSuperstar(tile->Wrestler); };
    strapDetail->Populate(beltItem, nullptr);
    Write(strapName, ZQXLocalization::Fill("!!R39_BELT_NAME", rarity->Name()));
    const Ptr<WrestlerItem> wearer = beltItem->wrestlerItem();
    Write(wornBy, wearer ? ZQXLocalization::Fill("!!STRAP_WORN_BY", wearer->Form->Name()) : Text("!!STRAP_WORN_BY_NOBODY"));
    Write(groups, DescribeWearers(*beltItem, *rarity));

    const std::string bonuses = StrapStatsInfo_R48::DescribeBonuses(*beltItem), sums = StrapStatsInfo_R48::DescribeStats(*beltItem);
    Switch(effects, sums.empty() || !bonuses.empty());
    Write(effects, bonuses.empty() ? Text("!!R39_BELT_STATS_NO_BONUSES_TITLE") : bonuses);
    Switch(stats, !sums.empty());
    Write(stats, sums);

    Switch(equipButton, !isWorn);
    Switch(replaceButton, isWorn);
    Switch(takeOffButton, isWorn);
    if (equipButton)
        equipButton->SetInteractable(
            targetWrestler ? beltItem->IsSSWearable(*targetWrestler) && Holdings()->isSsCanEquipBelt(*targetWrestler, beltItem.get())
                           : beltItem->IsSSWearable());
    Switch(reinforceButton, beltItem->CanUnlockSlot());
    Write(reinforceCost, std::to_string(beltItem->UnlockPrice()));
    ShowSlots();
    SetLook(sellButton, !isWorn && beltItem->GetFilledSlotCount() == 0);
    Write(sellingPrice, std::to_string(rarity->SellingPrice));
    const bool canAdd = !PlatesThatFit().empty();
    Switch(platesButton, canAdd || beltItem->GetFilledSlotCount() > 0);
    Write(platesLabel, Text(canAdd ? "!!STRAP_PLATES_ON" : "!!STRAP_PLATES_OFF"));
}

// ---- What can be done

void StrapInfoController_R48::OnReinforceClick()
{
    if (beltItem->CanUnlockSlot()) StrapReinforceController_R48::ShowStrapReinforcePopup(beltItem);
    else ToastController::ShowInformationalToast(Text("!!R39_STRAP_FULLY_REINFORCED"));
}

void StrapInfoController_R48::OnSellBeltClick()
{
    if (beltItem->GetFilledSlotCount() > 0)
        return ToastController::ShowInformationalToast(Text("!!R39_NEED_REMOVE_ALL_RUNE_BEFORE_DUSTING_BELT"));
    if (beltItem->IsBeltEquipped()) return ToastController::ShowInformationalToast(Text("!!R48_STRAP_EQUIPPED_NOT_ABLE_TO_SELL"));
    const auto sold = [](StrapInfoController_R48& self, bool success, const Value&) {
        if (!success) return self.UpdateUI();
        PlaySound("Sounds/Coins");
        ToastController::ShowInformationalToast(Text("!!R481_SELL_STRAP_TOAST"));
        self.Back();
    };
    const Ptr<BeltRarityData> rarity = beltItem->BeltRarityData();
    SellRuneConfirmPopup_R39::ShowConfirmPopup("!!R39_DUST_BELT_CONFIRM_POPUP_TITLE", StrapMassSellController_R48::DescribeSale({beltItem}),
        "StrapCurrency", rarity ? rarity->SellingPrice : 0,
        Bind(this, [sold](StrapInfoController_R48& self) { Holdings()->DustingBelts({self.beltItem}, Bind(&self, sold)); }));
}

void StrapInfoController_R48::OnClickEquip()
{
    if (targetWrestler) StrapEquipController_R48::PutOn(beltItem, targetWrestler, Bind(this, &StrapInfoController_R48::UpdateUI));
    else StrapEquipController_R48::ShowStrapEquipPopup(beltItem);
}

void StrapInfoController_R48::OnClickReplaceBelt()
{
    UIManager::Instance()->QueuePush("frontEnd_belt_inventory", New<ScreenInfo>(ScreenInfo{{"currentWrestler", beltItem->wrestlerItem()}}));
}

void StrapInfoController_R48::OnClickTakeOff()
{
    if (const Ptr<WrestlerItem> wearer = beltItem->wrestlerItem())
        StrapEquipController_R48::PutOn(beltItem, wearer, Bind(this, &StrapInfoController_R48::UpdateUI));
}

void StrapInfoController_R48::OpenStrapDetail() { BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(New<InventoryItem>(beltItem)); }

void StrapInfoController_R48::OnClickBeltSlot(Ref<BeltSlotTileController_R39> tile)
{
    const Ptr<BeltSlot_R39>& slot = tile->SlotData();
    const bool isBuff = slot->Data && slot->Data->Type == BeltSlotData::BeltSlotType::Buff;
    if (Holdings()->GetRune(isBuff ? RuneType::Buff : RuneType::Skill).empty())
        return ToastController::ShowInformationalToast(Text(isBuff ? "!!R39_NOT_HAVE_PLATES_TOAST" : "!!R39_NOT_HAVE_SKILL_RUNE_TOAST"));
    using Inventory = RuneInventoryScreen_R39;
    UIManager::Instance()->QueuePush(
        "frontEnd_rune_inventory", New<ScreenInfo>(ScreenInfo{{Inventory::BELT_KEY, beltItem}, {Inventory::BELT_SLOT_KEY, slot}}));
}

// ---- Its plates

List<Ptr<RuneItem_R39>> StrapInfoController_R48::PlatesThatFit() const
{
    const auto worth = [](const RuneItem_R39& rune) { return std::pair(rune.data->StarLvl(), rune.Level); };
    List<Ptr<RuneItem_R39>> plates;
    for (const Ptr<BeltSlot_R39>& slot : beltItem->Slots) {
        Ptr<RuneItem_R39> best;
        for (const auto& [id, rune] : Holdings()->runeDict) {
            const bool fits = rune->data && !rune->IsEquiped() && rune->data->SlotID == slot->SlotID;
            if (fits && slot->SlotStatus == BeltSlotStatus::Empty && (!best || worth(*rune) > worth(*best))) best = rune;
        }
        if (best) plates.Add(best);
    }
    return plates;
}

void StrapInfoController_R48::OnClickPlates()
{
    const List<Ptr<RuneItem_R39>> plates = PlatesThatFit();
    if (!plates.empty()) return PutOn(plates);
    int cost = 0;
    for (const Ptr<RuneItem_R39>& rune : beltItem->GetRuneItems()) cost += rune->UnequipCost();
    SimplePopupController::Instance()->ShowPrompt(Text("!!R39_REMOVE_RUNE_TITLE"), ZQXLocalization::Fill("!!STRAP_PLATES_OFF_COST", cost),
        Bind(this, [](StrapInfoController_R48& self) { self.TakeOff(self.beltItem->GetRuneItems()); }), nullptr);
}

// One after the other, up to the first that the server refuses.
void StrapInfoController_R48::PutOn(List<Ptr<RuneItem_R39>> plates)
{
    UpdateUI();
    if (plates.empty()) return;
    const Ptr<RuneItem_R39> next = plates.back();
    plates.pop_back();
    Holdings()->EquipRune(next, nullptr, beltItem, Bind(this, [plates](StrapInfoController_R48& self, bool success, const Value&) {
        if (success) self.PutOn(plates);
    }));
}

void StrapInfoController_R48::TakeOff(List<Ptr<RuneItem_R39>> plates)
{
    UpdateUI();
    if (plates.empty()) return;
    const Ptr<RuneItem_R39> next = plates.back();
    plates.pop_back();
    Holdings()->UnequipRune(next, Bind(this, [plates](StrapInfoController_R48& self, bool success, const Value&) {
        if (success) self.TakeOff(plates);
    }));
}

void StrapInfoController_R48::OnTapQuestionMark() { BeltRuneWelcomePopupController_R39::Show(BeltTutorial::Overview); }
