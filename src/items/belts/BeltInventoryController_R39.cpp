#include "items/belts/BeltInventoryController_R39.h"

#include "app/home/ScreenQueries.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltInventoryDetail_R39.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneBadge_R39.h"
#include "items/belts/BeltRuneCurrencyController_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltRuneWelcomePopupController_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/RosterSuperStarBeltController.h"
#include "items/belts/StrapEquipController_R48.h"
#include "items/belts/StrapInfoController_R48.h"
#include "items/belts/StrapReinforceController_R48.h"
#include "items/belts/TitlesTabController.h"
#include "items/ItemEvents.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/stage/WrestlerScreenFadeController.h"
#include "superstars/trainers/BreakTrainerController_R45.h"
#include "ui/PlaySound.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(BeltInventoryController_R39)
{
    TEMPLATE("Prefabs/frontEnd_belt_inventory");
    FIELDS(page, beltEquippedCtl, beltSelectedCtl, objBlackCover, objBeltConfirming, lblBeltConfirmingTitle, beltEquipConfirming,
        totalCurrencyConfirmPopup, totalCurrencyNeedConfirmPopup)
    OPTIONAL_FIELDS(tweenEquipBelt, tweenReplaceBelt, tweenRemoveBelt)
    BUTTONS(OnEquipBeltConfirmedClicked, OnEquipBeltCancelClicked)
}

static const Ptr<BeltRuneManager_R39>& Holdings() { return BeltRuneManager_R39::GetBeltRuneManager(); }
using Badge = BeltRuneBadge_R39;
using State = BeltInventoryController_R39::BeltInventoryState;

// ---- Coming and going

void BeltInventoryController_R39::Setup()
{
    if (BeltRuneManager_R39::ShouldShowTutorial(BeltTutorial::Belt)) BeltRuneWelcomePopupController_R39::Show(BeltTutorial::Belt);
}

Routine BeltInventoryController_R39::PushRoutine(Ptr<ScreenInfo> info)
{
    currentWrestler = info->TryGet<Ptr<WrestlerItem>>("currentWrestler");
    rosterBeltCtl = info->TryGet<Ref<RosterSuperStarBeltController>>("Roster_Belt_Ctl_Key");
    m_picked = nullptr;
    page->PopulateFor(currentWrestler, Bind(this, &BeltInventoryController_R39::EventBeltItemSelected),
        Bind(this, &BeltInventoryController_R39::OnSaleChanged));
    OnEquipBeltCancelClicked();
    Badge::OnOpenInventory(Badge::BadgeType::Belt);
    co_await UIScreen::PushRoutine(info);
}

// Whoever has got his first belt here goes on to its page.
void BeltInventoryController_R39::Back()
{
    if (inventoryState != State::Main) return OnEquipBeltCancelClicked();
    page->LeaveNewFilter();
    if (rosterBeltCtl) rosterBeltCtl->Populate();
    const Ptr<BeltItem_R39> worn = currentWrestler ? Holdings()->GetSsBelt(*currentWrestler) : nullptr;
    const Ref<RosterSuperstarHubController> hub = FindOnStack<RosterSuperstarHubController>();
    const bool isFromPage = bool(FindOnStack<StrapInfoController_R48>());
    if (worn && !isFromPage) {
        // The superstar's own page comes to the front for a moment: his bright ring would flash.
        if (const auto curtain = WrestlerScreenFadeController::Instance(); hub && curtain) curtain->ShowBlackFade(nullptr, false, 0.05f);
        closeScreenCallback = [worn, hub, wearer = currentWrestler] {
            if (hub && hub->isSSTitlesActive) hub->OnCloseTitlesScreen();
            UIManager::Instance()->QueuePush(
                "frontEnd_strap_info_r48", New<ScreenInfo>(ScreenInfo{{"belt_item", worn}, {"current_wrestler", wearer}}));
        };
    } else if (!worn && isFromPage && hub) {
        if (!hub->isSSTitlesActive) hub->OnOpenTitlesScreen();
        return UIManager::Instance()->QueuePopToScreen<RosterSuperstarHubController>();
    }
    UIScreen::Back();
}

void BeltInventoryController_R39::CloseScreen()
{
    Badge::OnCloseInventory(Badge::BadgeType::Belt);
    UIScreen::CloseScreen();
}

void BeltInventoryController_R39::Home()
{
    Badge::OnCloseInventory(Badge::BadgeType::Belt);
    UIScreen::Home();
}

void BeltInventoryController_R39::OnFocus()
{
    DisplayData();
    UIScreen::OnFocus();
}

void BeltInventoryController_R39::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onBeltDataUpdated, &BeltInventoryController_R39::OnBeltDataUpdated);
    Follow(this, ICMultiplayerEvent::onRuneDataUpdated, &BeltInventoryController_R39::DisplayData);
}

// ---- Picking one

void BeltInventoryController_R39::EventBeltItemSelected(Ptr<BeltItem_R39> belt)
{
    if (inventoryState != State::Main) return;
    m_picked = m_picked && m_picked->ID == belt->ID ? nullptr : belt;
    page->ShowPicked(m_picked);
    DisplayData();
}

void BeltInventoryController_R39::DisplayData()
{
    if (!currentWrestler) return;
    if (m_picked) m_picked = Holdings()->GetBeltItemById(m_picked->ID); // it may be sold
    beltEquippedCtl->Populate(
        Holdings()->GetSsBelt(*currentWrestler), ZQXLocalization::Fill("!!STRAP_NOTHING_WORN", currentWrestler->Form->Name()));
    const bool isSale = page->IsSelling();
    const BeltRuneManager_R39::Belts& sold = page->ChosenForSale();
    beltSelectedCtl->Populate(
        isSale && !sold.empty() ? sold.back() : m_picked, ZQXLocalization::Get(isSale ? "!!BELT_PICK_FOR_SALE" : "!!STRAP_PICK"));
    Switch(beltEquippedCtl, !isSale);
    if (isSale) Switch(beltSelectedCtl->buttons, false);
}

// The foot then shows the belt that was chosen last. The first one stays picked when the sale is called off.
void BeltInventoryController_R39::OnSaleChanged()
{
    const BeltRuneManager_R39::Belts& sold = page->ChosenForSale();
    if (page->IsSelling()) m_picked = sold.empty() ? nullptr : sold[0];
    DisplayData();
    if (!page->IsSelling()) page->ShowPicked(m_picked);
}

void BeltInventoryController_R39::LetGo()
{
    m_picked = nullptr;
    page->ShowPicked(nullptr);
    OnEquipBeltCancelClicked();
}

void BeltInventoryController_R39::OnDustingBeltClicked()
{
    if (m_picked) page->StartSale(m_picked);
}

void BeltInventoryController_R39::DisplayReinforceStrapScreen(const Ptr<BeltItem_R39>& belt)
{
    StrapReinforceController_R48::ShowStrapEquipPopup(belt, nullptr);
}

// ---- Putting on and taking off

void BeltInventoryController_R39::OnEquipOrUnEquipBeltClicked(bool isEquip)
{
    const Ptr<BeltItem_R39> worn = Holdings()->GetSsBelt(*currentWrestler);
    if (isEquip ? !m_picked : !worn) return;
    if (isEquip && (!m_picked->IsSSWearable(*currentWrestler) || !Holdings()->isSsCanEquipBelt(*currentWrestler, m_picked.get())))
        return Toast("!!R39_BELT_EQUIP_REQUIREMENT_NOT_MET");
    if (isEquip && m_picked == worn) return Toast("!!R39_BELT_ALREADY_EQUIPPED");
    if (AsksToBreakTrainer(isEquip)) return;
    if (isEquip && !worn && !m_picked->IsBeltEquipped()) return Send(m_picked, tweenEquipBelt); // it costs nothing
    inventoryState = isEquip ? State::Confirming_Equip : State::Confirming_UnEquip;
    DisplayConfirmPopup();
}

bool BeltInventoryController_R39::AsksToBreakTrainer(bool isEquip)
{
    const Ptr<WrestlerItem> helper = StrapEquipController_R48::FindWhoHelpsTooMany(isEquip ? m_picked : nullptr, *currentWrestler);
    if (!helper) return false;
    BreakTrainerController_R45::ShowBreakTrainerPopup(helper, nullptr, /*selectToRemove=*/false,
        Bind(this, [isEquip](BeltInventoryController_R39& self) { self.StartRoutine(self.IE_OnBreakTraineeCallback(isEquip)); }));
    return true;
}

Routine BeltInventoryController_R39::IE_OnBreakTraineeCallback(bool isEquip)
{
    co_await Until([this] { return UIManager::Instance()->TopScreen() == Ref<UIScreen>(this); });
    OnEquipOrUnEquipBeltClicked(isEquip);
}

void BeltInventoryController_R39::Send(const Ptr<BeltItem_R39>& belt, const Ref<UITweenController>& tween)
{
    Holdings()->EquipOrUnEquipBelt(
        belt, currentWrestler, Bind(this, [tween](BeltInventoryController_R39& self, bool success, const Value&) {
            if (!success) return self.OnEquipBeltCancelClicked();
            PlaySound(self.inventoryState == State::Confirming_UnEquip ? "Sounds/Drop" : "Sounds/Equip");
            self.LetGo();
            PlayTween(tween);
        }));
}

// ---- What is asked

void BeltInventoryController_R39::AskToRemoveRune(const Ptr<RuneItem_R39>& rune)
{
    runeSelectedForUnequip = rune;
    inventoryState = State::Remove_Rune;
    DisplayConfirmPopup();
}

void BeltInventoryController_R39::DisplayConfirmPopup()
{
    const Ptr<BeltItem_R39> worn = Holdings()->GetSsBelt(*currentWrestler);
    const Ref<BeltInventoryDetail_R39>&first = beltEquipConfirming[0], &second = beltEquipConfirming[1];
    std::string currency = "StrapCurrency";
    int cost = 0;
    const char* title = "!!R39_BELT_INV_UNEQUIPPED_TITLE";
    Switch(first, inventoryState != State::Confirming_UnEquip);
    Switch(second, inventoryState != State::Remove_Rune && worn);
    switch (inventoryState) {
    case State::Confirming_Equip:
        title = "!!R39_BELT_INV_REPLACE_TITLE";
        first->Populate(m_picked, "");
        second->Populate(worn, "");
        cost = Holdings()->CostOfBelt(*m_picked, *currentWrestler);
        break;
    case State::Confirming_UnEquip:
        second->Populate(worn, "");
        cost = Holdings()->CostOfBelt(*worn, *currentWrestler);
        break;
    case State::Remove_Rune:
        title = "!!R39_REMOVE_RUNE_TITLE";
        first->Populate(runeSelectedForUnequip);
        currency = runeSelectedForUnequip->CurrencyID();
        cost = runeSelectedForUnequip->UnequipCost();
        break;
    default: return; // a sale is asked by its own popup
    }
    for (const Ref<BeltInventoryDetail_R39>& shown : beltEquipConfirming) Switch(shown->buttons, false);
    Write(lblBeltConfirmingTitle, ZQXLocalization::Get(title));
    totalCurrencyNeedConfirmPopup->Populate(currency, cost);
    totalCurrencyConfirmPopup->currencyID = currency;
    totalCurrencyConfirmPopup->RefreshUi();
    Switch(objBlackCover, true);
    Switch(objBeltConfirming, true);
}

void BeltInventoryController_R39::OnEquipBeltConfirmedClicked()
{
    if (inventoryState == State::Confirming_Equip) return Send(m_picked, tweenReplaceBelt);
    if (inventoryState == State::Confirming_UnEquip) return Send(Holdings()->GetSsBelt(*currentWrestler), tweenRemoveBelt);
    if (inventoryState == State::Remove_Rune)
        Holdings()->UnequipRune(runeSelectedForUnequip,
            Bind(this, [](BeltInventoryController_R39& self, bool, const Value&) { self.OnEquipBeltCancelClicked(); }));
}

void BeltInventoryController_R39::OnEquipBeltCancelClicked()
{
    inventoryState = State::Main;
    runeSelectedForUnequip = nullptr;
    Switch(objBlackCover, false);
    Switch(objBeltConfirming, false);
    DisplayData();
}
