#include "items/belts/BeltInventoryController_R39.h"

#include "app/home/ScreenQueries.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRuneBadge_R39.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltRuneWelcomePopupController_R39.h"
#include "items/belts/BeltSlot_R39.h"
#include "items/belts/BeltSlotTileController_R39.h"
#include "items/belts/RosterSuperStarBeltController.h"
#include "items/belts/RuneInventoryScreen_R39.h"
#include "items/belts/RuneItem_R39.h"
#include "items/belts/StrapEquipController_R48.h"
#include "items/belts/StrapInfoController_R48.h"
#include "items/belts/StrapReinforceController_R48.h"
#include "items/belts/StrapStatsInfo_R48.h"
#include "items/belts/TitlesTabController.h"
#include "items/InventoryItem.h"
#include "items/ItemEvents.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(BeltInventoryDetail_R39)
{
    TEMPLATE("Prefabs/Belts/Detail");
    FIELDS(beltItemDisplay, words, slotParent, slotTemplate)
}
DESCRIBE(BeltInventoryController_R39)
{
    TEMPLATE("Prefabs/frontEnd_belt_inventory");
    FIELDS(page, beltEquippedCtl, beltSelectedCtl, equipButton, unequipButton, reinforceButton)
    BUTTONS(OnClickEquip, OnClickUnequip, OnClickReinforce)
}

static const Ptr<BeltRuneManager_R39>& Holdings() { return BeltRuneManager_R39::GetBeltRuneManager(); }
static void Tell(std::string_view key) { ToastController::ShowInformationalToast(ZQXLocalization::Get(key)); }
using Badge = BeltRuneBadge_R39;

void BeltInventoryDetail_R39::Populate(const Ptr<BeltItem_R39>& belt, const std::string& otherwise)
{
    Switch(beltItemDisplay, bool(belt));
    Switch(slotParent, bool(belt));
    if (!belt) return Write(words, otherwise);
    ShowPlates(*belt);
    beltItemDisplay->Populate(belt, [belt] { BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(New<InventoryItem>(belt)); });
    const std::string bonuses = StrapStatsInfo_R48::DescribeBonuses(*belt), sums = StrapStatsInfo_R48::DescribeStats(*belt);
    const std::string all = bonuses + (bonuses.empty() || sums.empty() ? "" : "\n") + sums;
    Write(words, all.empty() ? ZQXLocalization::Get("!!R39_BELT_STATS_NO_BONUSES_TITLE") : all);
}

void BeltInventoryDetail_R39::ShowPlates(const BeltItem_R39& belt)
{
    Empty(slotParent);
    for (const Ptr<BeltSlot_R39>& slot : belt.Slots)
        Instantiate(slotTemplate, slotParent)
            ->GetComponent<BeltSlotTileController_R39>()
            ->Populate(slot, false, [](const Ref<BeltSlotTileController_R39>& tapped) {
                if (const Ptr<RuneItem_R39> plate = tapped->SlotData()->CurrentRune()) RuneInventoryScreen_R39::RemoveRune(plate);
            });
}

// ---- Coming and going

Routine BeltInventoryController_R39::PushRoutine(Ptr<ScreenInfo> info)
{
    currentWrestler = info->TryGet<Ptr<WrestlerItem>>("currentWrestler");
    rosterBeltCtl = info->TryGet<Ref<RosterSuperStarBeltController>>("Roster_Belt_Ctl_Key");
    m_picked = nullptr;
    page->PopulateFor(currentWrestler, Bind(this, &BeltInventoryController_R39::OnPicked));
    Refresh();
    Badge::OnOpenInventory(Badge::BadgeType::Belt);
    if (BeltRuneManager_R39::ShouldShowTutorial(BeltTutorial::Belt)) BeltRuneWelcomePopupController_R39::Show(BeltTutorial::Belt);
    co_await UIScreen::PushRoutine(info);
}

// Whoever has got his first belt here goes on to its page.
void BeltInventoryController_R39::Back()
{
    if (page->IsSelling()) return page->OnClickCancel();
    page->LeaveNewFilter();
    if (rosterBeltCtl) rosterBeltCtl->Populate();
    const Ptr<BeltItem_R39> worn = currentWrestler ? Holdings()->GetSsBelt(*currentWrestler) : nullptr;
    const Ref<RosterSuperstarHubController> hub = FindOnStack<RosterSuperstarHubController>();
    const bool isFromPage = bool(FindOnStack<StrapInfoController_R48>());
    if (worn && !isFromPage) {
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
    Refresh();
    UIScreen::OnFocus();
}

void BeltInventoryController_R39::OnEnabled()
{
    ICMultiplayerEvent::onBeltDataUpdated += Bind(this, &BeltInventoryController_R39::OnBeltDataUpdated);
    ICMultiplayerEvent::onRuneDataUpdated += Bind(this, &BeltInventoryController_R39::Refresh);
}
void BeltInventoryController_R39::OnDisabled()
{
    ICMultiplayerEvent::onBeltDataUpdated -= Bind(this, &BeltInventoryController_R39::OnBeltDataUpdated);
    ICMultiplayerEvent::onRuneDataUpdated -= Bind(this, &BeltInventoryController_R39::Refresh);
}

// ---- Choosing

// A second tap lets go.
void BeltInventoryController_R39::OnPicked(Ptr<BeltItem_R39> belt)
{
    m_picked = m_picked && m_picked->ID == belt->ID ? nullptr : belt;
    page->ShowPicked(m_picked);
    Refresh();
}

void BeltInventoryController_R39::Refresh()
{
    if (!currentWrestler) return;
    if (m_picked) m_picked = Holdings()->GetBeltItemById(m_picked->ID); // it may be sold
    const Ptr<BeltItem_R39> worn = Holdings()->GetSsBelt(*currentWrestler);
    beltEquippedCtl->Populate(worn, ZQXLocalization::Fill("!!STRAP_NOTHING_WORN", currentWrestler->Form->Name()));
    beltSelectedCtl->Populate(m_picked, ZQXLocalization::Get("!!STRAP_PICK"));
    Switch(unequipButton, bool(worn));
    Switch(equipButton, bool(m_picked));
    Switch(reinforceButton, bool(m_picked));
}

void BeltInventoryController_R39::PutOn(const Ptr<BeltItem_R39>& belt)
{
    StrapEquipController_R48::PutOn(belt, currentWrestler, Bind(this, [](BeltInventoryController_R39& self) {
        self.m_picked = nullptr;
        self.page->ShowPicked(nullptr);
        self.Refresh();
    }));
}

void BeltInventoryController_R39::OnClickEquip()
{
    if (!m_picked) return;
    if (m_picked->WresterID == currentWrestler->Form->ID) return Tell("!!R39_BELT_ALREADY_EQUIPPED");
    if (!m_picked->IsSSWearable(*currentWrestler) || !Holdings()->isSsCanEquipBelt(*currentWrestler, m_picked.get()))
        return Tell("!!R39_BELT_EQUIP_REQUIREMENT_NOT_MET");
    PutOn(m_picked);
}

void BeltInventoryController_R39::OnClickUnequip()
{
    if (const Ptr<BeltItem_R39> worn = Holdings()->GetSsBelt(*currentWrestler)) PutOn(worn);
}

void BeltInventoryController_R39::OnClickReinforce()
{
    if (!m_picked) return;
    if (m_picked->CanUnlockSlot()) StrapReinforceController_R48::ShowStrapReinforcePopup(m_picked);
    else Tell("!!R39_STRAP_FULLY_REINFORCED");
}
