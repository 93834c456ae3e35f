/*
 * Runs the rune inventory: the belt and slot it was opened for, the runes that are chosen, and
 * whether buff or skill runes are shown. PushRoutine reads the caller's keys, resets the state and
 * then draws the slots and the list. Taps on slots and tiles move slotIdFilter and the selection,
 * and the list is rebuilt when the filter calls for it. News from the server leads back to
 * BeltRuneManager_R39, from which belt, selection and list are brought up to date.
 */
#include "items/belts/plates/RuneInventoryScreen_R39.h"

#include "app/home/TopMenuTitleBarController.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneBadge_R39.h"
#include "items/belts/BeltRuneCurrencyController_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltRuneWelcomePopupController_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/BeltSlotTileController_R39.h"
#include "items/belts/plates/RuneFilterManager_R48.h"
#include "items/belts/plates/RuneInventoryRows.h"
#include "items/belts/plates/RuneInventoryUpgradeModal_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/RoomCounter.h"
#include "items/belts/RosterSuperStarBeltController.h"
#include "items/ItemEvents.h"
#include "ui/popups/Tell.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(RuneInventoryScreen_R39)
{
    TEMPLATE("Prefabs/frontEnd_rune_inventory");
    FIELDS(scroller, buffSlots, skillSlots, slotTemplate, selectedRunePanelDetailScript, equipedRunePanelDetailScript, room)
    OPTIONAL_FIELDS(runeCurrencyController, inuseMark, newMark, filtersMark, filtersButton, collapseButton, switchButton, nothingToShow,
        newLabel, switchLabel, nothingWords, sellButton, moreRoomSign, equipTween, sellRunePanel, confirmRoot)
    OPTIONAL_FIELDS(removeTween, removedTextTween, sellShowTween, sellHideTween, soldTween, soldLabel)
    FIELDS(replaceRunePanel, removeRunePanel, confirmShowTween, confirmHideTween, replaceTween)
    BUTTONS(OnClickSwitchInventory, ToggleInUseFilter, ToggleNewFilter, OnClickFilters, OnToggleCollapseAll, OnClickUpgradeInventory,
        OnClickSell)
}

static std::string TitleOfRunes()
{
    // The title depends on the screen's state, so it is asked for through a function. Without a UI
    // manager or an open inventory the plain title is used.
    const Ref<RuneInventoryScreen_R39> screen =
        UIManager::Instance() ? UIManager::Instance()->TryGetScreen<RuneInventoryScreen_R39>() : nullptr;
    return screen ? screen->GetTitle() : "!!RUNE_INVENTORY_TITLE";
}
static const ScreenFacts s_facts("frontEnd_rune_inventory", {.title = &TitleOfRunes});

static const Ptr<BeltRuneManager_R39>& Holdings() { return BeltRuneManager_R39::GetBeltRuneManager(); }
using Badge = BeltRuneBadge_R39;

// ---- Coming and going

void RuneInventoryScreen_R39::Setup()
{
    if (!runeFilterManagerR48) runeFilterManagerR48 = New<RuneFilterManager_R48>();
}

Routine RuneInventoryScreen_R39::PushRoutine(Ptr<ScreenInfo> info)
{
    if (info && info->KeyExists(BELT_KEY)) beltItem = info->Get<Ptr<BeltItem_R39>>(BELT_KEY);
    // A slot counts only together with a belt; without one, chosen stays null and no slot is
    // picked beforehand.
    const Ptr<BeltSlot_R39> chosen = info && beltItem ? info->TryGet<Ptr<BeltSlot_R39>>(BELT_SLOT_KEY) : nullptr;
    currentWrestler = info ? info->TryGet<Ptr<WrestlerItem>>(CURRENT_WRESTLER) : nullptr;
    rosterBeltCtl = info ? info->TryGet<Ref<RosterSuperStarBeltController>>(ROSTER_BELT_CTL_KEY) : nullptr;
    // A chosen slot decides which kind is listed, and the caller's inventory type is then ignored.
    // A slot without Data passes for a buff slot, as in UpdateBeltSlot.
    skillRuneInventory = chosen ? chosen->Data && chosen->Data->Type == BeltSlotData::BeltSlotType::Skill
                                : info && info->TryGet<INVENTORY_TYPE>(INVENTORY_TYPE_KEY) == INVENTORY_TYPE::SKILL_RUNE;
    isActiveInUseFilter = isActiveNewFilter = isMultipleSelect = false;
    currentConfirmObj = CONFIRM_TYPE::NONE;
    Switch(confirmRoot, false);
    UpdateUiWhenShowSellPanel(false);
    lstSelectedRune = {};
    RuneSelectedIds = {};
    // Sets slotIdFilter, so it has to run before UpdateUiWhenSwitchInventory builds the first
    // list, which is then already narrowed to the chosen slot.
    UpdateBeltSlot(chosen ? chosen->SlotID : "");
    if (chosen && chosen->SlotStatus == BeltSlotStatus::Locked) Toast("!!R39_REINFORCE_STRAP_TO_UNLOCK_SLOT");
    Badge::OnOpenInventory(skillRuneInventory ? Badge::BadgeType::SkillRune : Badge::BadgeType::Rune);
    UpdateUiWhenSwitchInventory();
    co_await UIScreen::PushRoutine(info);
}

std::string RuneInventoryScreen_R39::GetTitle() const
{
    switch (currentConfirmObj) {
    case CONFIRM_TYPE::SELL: return "!!R39_SELL_RUNE_CONFIRM_TITLE";
    case CONFIRM_TYPE::REMOVE: return "!!R39_REMOVE_RUNE_TITLE";
    case CONFIRM_TYPE::REPLACE: return "!!R39_MEDAL_INV_REPLACE_TITLE";
    case CONFIRM_TYPE::NONE: break;
    }
    return skillRuneInventory ? "!!R41_SKILL_RUNE_TUT_TITLE_PAGE_1" : "!!RUNE_INVENTORY_TITLE";
}

void RuneInventoryScreen_R39::UpdateScreenTitle() const
{
    if (TopMenuTitleBarController::HasInstance()) TopMenuTitleBarController::Instance()->UpdateTitleBarText(GetTitle());
}

void RuneInventoryScreen_R39::PostPush()
{
    UpdateScreenTitle();
    UIScreen::PostPush();
}

void RuneInventoryScreen_R39::OnFocus()
{
    UpdateScreenTitle();
    if (runeCurrencyController) runeCurrencyController->RefreshUi();
    UIScreen::OnFocus();
}

void RuneInventoryScreen_R39::Back()
{
    // An open confirmation takes Back for itself, and the inventory stays on show.
    if (currentConfirmObj != CONFIRM_TYPE::NONE) return HideRuneConfirm(/*success=*/false);
    if (rosterBeltCtl) rosterBeltCtl->Populate();
    UIScreen::Back();
}

void RuneInventoryScreen_R39::CloseScreen()
{
    Badge::OnCloseInventory(Badge::BadgeType::Rune);
    UIScreen::CloseScreen();
}

void RuneInventoryScreen_R39::Home()
{
    Badge::OnCloseInventory(Badge::BadgeType::Rune);
    UIScreen::Home();
}

void RuneInventoryScreen_R39::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onRuneDataUpdated, &RuneInventoryScreen_R39::OnRuneDataUpdated);
    Follow(this, ICMultiplayerEvent::onRuneEquipOrUnequip, &RuneInventoryScreen_R39::OnRuneEquipOrUnequip);
    Follow(this, ICMultiplayerEvent::onDustRuneCallback, &RuneInventoryScreen_R39::OnDustRuneCallback);
    Follow(this, ICMultiplayerEvent::onUpgradeRune, &RuneInventoryScreen_R39::OnUpgradeRune);
    // More room changes the counter alone, so this event skips the rebuild of the list.
    Follow(this, ICMultiplayerEvent::onUpgradeRuneInventoryLimit, &RuneInventoryScreen_R39::UpdateRuneLimit);
}

void RuneInventoryScreen_R39::OnDisabled() { SetRuneSeen(); }

// ---- Buff runes or skill runes

void RuneInventoryScreen_R39::OnClickSwitchInventory()
{
    // Checked before anything is changed, so a refused switch leaves the screen as it was. The
    // toast is about the kind that is missing, not the one on show.
    const RuneType other = skillRuneInventory ? RuneType::Buff : RuneType::Skill;
    if (Holdings()->GetRune(other).empty())
        return Toast(skillRuneInventory ? "!!R39_NOT_HAVE_PLATES_TOAST" : "!!R39_NOT_HAVE_SKILL_RUNE_TOAST");
    HideRuneConfirm(/*success=*/false); // no sale goes on
    skillRuneInventory = !skillRuneInventory;
    isActiveInUseFilter = isActiveNewFilter = isMultipleSelect = false;
    slotIdFilter = "";
    // Dropping the sections also forgets which were folded. The list must then be refetched, which
    // UpdateUiWhenSwitchInventory does.
    buffRuneSectionData = {};
    OnSelectSlot("");
    UpdateUiWhenSwitchInventory();
}

void RuneInventoryScreen_R39::UpdateUiWhenSwitchInventory()
{
    Switch(buffSlots, !skillRuneInventory);
    Switch(skillSlots, skillRuneInventory);
    Switch(filtersButton, !skillRuneInventory);
    Switch(collapseButton, !skillRuneInventory);
    Switch(sellButton, !skillRuneInventory);   // nobody buys skill runes
    Switch(moreRoomSign, !skillRuneInventory); // and there is always room for them
    Switch(switchButton, !MiscParams::Instance().IsHideSkillRune);
    Write(switchLabel, ZQXLocalization::Get(skillRuneInventory ? "!!RUNE_INVENTORY_TITLE" : "!!R41_SKILL_RUNE_TUT_TITLE_PAGE_1"));
    for (const Ref<RunePanelDetail_R39>& panel : {selectedRunePanelDetailScript, equipedRunePanelDetailScript})
        panel->SetRuneDetailType(skillRuneInventory);
    selectedRunePanelDetailScript->UpdateRuneDetailText(
        ZQXLocalization::Get(skillRuneInventory ? "!!R41_SKILL_INV_NO_PLATE_SELECTED" : "!!R39_SELECT_A_RUNE"));
    if (runeCurrencyController) {
        runeCurrencyController->currencyID = skillRuneInventory ? "SkillRuneCurrency" : "BuffRuneCurrency";
        runeCurrencyController->RefreshUi();
    }
    UnSelectRune();
    ShowSlotPanel();
    Layout::Rebuild(GetObject()); // the list makes no more rows than there is room for
    RefreshScrollViewUI(/*refetch=*/true, /*keepPosition=*/false);
    UpdateRuneLimit();
    ShowTutorial();
    UpdateScreenTitle();
}

void RuneInventoryScreen_R39::ShowTutorial() const
{
    const BeltTutorial tutorial = skillRuneInventory ? BeltTutorial::Skill_Rune : BeltTutorial::Buff_Rune;
    if (BeltRuneManager_R39::ShouldShowTutorial(tutorial)) BeltRuneWelcomePopupController_R39::Show(tutorial);
}

// ---- The belt's places

// Without a belt, those that belts can have.
static List<Ptr<BeltSlot_R39>> PlacesOf(const Ptr<BeltItem_R39>& belt)
{
    List<Ptr<BeltSlot_R39>> slots;
    if (belt) slots = belt->Slots;
    else
        for (const Ptr<BeltSlotData>& row : BeltSlotDataManager_R39::Instance().GetDatabase()) {
            // Without a belt each row of the slot table gives an Unavailable slot, so the places
            // are still drawn. Taps on them end in OnTapBeltSlotCallback with a toast, since there
            // is no belt.
            slots.Add(New<BeltSlot_R39>(row->ID, ""));
            slots.back()->SlotStatus = BeltSlotStatus::Unavailable;
        }
    StableSort(slots, [](const Ptr<BeltSlot_R39>& a, const Ptr<BeltSlot_R39>& b) { return a->SlotIndex < b->SlotIndex; });
    return slots;
}

void RuneInventoryScreen_R39::UpdateBeltSlot(const std::string& chosen)
{
    slotIdFilter = chosen;
    // Tiles and listSlotTilte are emptied together, so the list holds just the tiles made below
    // and OnSelectSlot does not reach for old ones.
    Empty(buffSlots);
    Empty(skillSlots);
    listSlotTilte = {};
    for (const Ptr<BeltSlot_R39>& slot : PlacesOf(beltItem)) {
        const bool isBuff = !slot->Data || slot->Data->Type == BeltSlotData::BeltSlotType::Buff;
        const auto tile = Instantiate(slotTemplate, isBuff ? buffSlots : skillSlots)->GetComponent<BeltSlotTileController_R39>();
        tile->Populate(slot, false, Bind(this, &RuneInventoryScreen_R39::OnTapBeltSlotCallback));
        listSlotTilte.Add(tile);
    }
    OnSelectSlot(slotIdFilter);
}

// Marks the tile but does not touch slotIdFilter; callers set that themselves. An empty or unknown
// id leaves no tile selected, and the panel is redrawn for no slot.
void RuneInventoryScreen_R39::OnSelectSlot(const std::string& slotId)
{
    selectedSlotTile = nullptr;
    for (const Ref<BeltSlotTileController_R39>& tile : listSlotTilte) {
        const bool isChosen = !slotId.empty() && tile->SlotData()->SlotID == slotId;
        tile->SetSelectedStatus(isChosen);
        if (isChosen) selectedSlotTile = tile;
    }
    ShowSlotPanel();
}

static std::string WordsForSlot(const BeltSlot_R39& slot)
{
    if (slot.SlotStatus == BeltSlotStatus::Locked) return ZQXLocalization::Get("!!R39_REINFORCE_STRAP_TO_UNLOCK_SLOT");
    return ZQXLocalization::Get("!!RUNE_PLACE_FREE");
}

void RuneInventoryScreen_R39::ShowSlotPanel()
{
    const Ptr<BeltSlot_R39> slot = selectedSlotTile ? selectedSlotTile->SlotData() : nullptr;
    equipedRunePanelDetailScript->PopulateBeltSlot(beltItem, slot, Bind(this, &RuneInventoryScreen_R39::OnRuneDetalAction));
    // The cases are tried in order: a slot, a missing belt, a chosen rune without a selected slot,
    // and last the plain prompt. The mismatch is thus shown only with a belt at hand.
    equipedRunePanelDetailScript->UpdateRuneDetailText(slot                       ? WordsForSlot(*slot)
                                                       : !beltItem                ? ZQXLocalization::Get("!!R41_NO_STRAP_RUNE_INV")
                                                       : !lstSelectedRune.empty() ? ZQXLocalization::Get("!!R41_RUNE_STRAP_MISMATCH")
                                                                                  : ZQXLocalization::Get("!!RUNE_CHOOSE_PLACE"));
}

void RuneInventoryScreen_R39::RedrawSlots()
{
    for (const Ref<BeltSlotTileController_R39>& tile : listSlotTilte) tile->UpdateUi();
    ShowSlotPanel();
    selectedRunePanelDetailScript->RefreshUi();
}

// A second tap shows all runes again.
void RuneInventoryScreen_R39::OnTapBeltSlotCallback(Ref<BeltSlotTileController_R39> tile)
{
    if (!beltItem) return Toast("!!R39_EQUIP_STRAP_FIRST_TO_EQUIP_PLATES");
    // Tapping slot A sets the filter to A, and tapping A again sets it to the empty string, which
    // FilterRuneItems takes as no slot filter. A locked slot can be picked too; it gets a toast,
    // but the list is narrowed to it all the same.
    const bool isSame = tile == selectedSlotTile;
    slotIdFilter = isSame ? "" : tile->SlotData()->SlotID;
    if (!isSame && tile->SlotData()->SlotStatus == BeltSlotStatus::Locked) Toast("!!R39_REINFORCE_STRAP_TO_UNLOCK_SLOT");
    OnSelectSlot(slotIdFilter);
    FilterRuneBySlot();
}

// What fits only elsewhere is no longer chosen.
void RuneInventoryScreen_R39::FilterRuneBySlot()
{
    // Looking at the first rune is enough because outside multiple selection at most one is
    // chosen. When the slot filter was just taken off, the empty id differs from a rune's SlotID
    // and the choice is dropped as well.
    if (!isMultipleSelect && !lstSelectedRune.empty() && lstSelectedRune[0]->data->SlotID != slotIdFilter) UnSelectRune();
    RefreshScrollViewUI(/*refetch=*/false, /*keepPosition=*/true);
}

// ---- What is chosen

void RuneInventoryScreen_R39::Select(const Runes& runes)
{
    // Keeps the runes and their ids in step. The ids are what OnRuneDataUpdated uses to find the
    // chosen runes again after the manager's data has changed.
    lstSelectedRune = runes;
    RuneSelectedIds = {};
    for (const Ptr<RuneItem_R39>& rune : runes) RuneSelectedIds.Add(rune->ID);
    ShowSelection();
}

void RuneInventoryScreen_R39::UnSelectRune() { Select({}); }

// A second tap lets go.
void RuneInventoryScreen_R39::UpdateListRuneSelect(const Ptr<RuneItem_R39>& rune)
{
    // Outside multiple selection the new choice starts from nothing: with A chosen, a tap on B
    // leaves B, and a second tap on B leaves none. In multiple selection a tap on C turns A and B
    // into A, B and C, and a tap on B then leaves A and C.
    Runes chosen = isMultipleSelect ? lstSelectedRune : Runes();
    if (!IsSelectedRune(rune->ID)) chosen.Add(rune);
    else chosen.RemoveIf([&](const Ptr<RuneItem_R39>& one) { return one->ID == rune->ID; });
    Select(chosen);
}

void RuneInventoryScreen_R39::OnClickRuneTile(Ptr<RuneItem_R39> rune)
{
    if (isMultipleSelect && rune->IsEquiped()) return Toast("!!R39_RUNE_UNABLE_TO_SELL");
    Badge::OnViewItem(Badge::BadgeType::Rune, rune->ID);
    if (!isMultipleSelect) SeenRuneItem(rune);
    UpdateListRuneSelect(rune);
    // From here on the slot follows the rune, which makes sense only for a single rune that was
    // just chosen, not for one that was let go.
    if (isMultipleSelect || !IsSelectedRune(rune->ID)) return;
    // Empty when there is no belt or the belt has no slot for this rune; the slot filter is then
    // off.
    const std::string slot = beltItem && beltItem->GetSlot(rune->data->SlotID) ? rune->data->SlotID : "";
    const bool isOtherPlace = beltItem && slot != slotIdFilter;
    slotIdFilter = slot;
    OnSelectSlot(slot);
    // Rebuilt only when the filter has moved: with a belt, the first tap on a rune for slot A
    // narrows the list to A, and further taps in that list leave the rows alone.
    if (isOtherPlace) RefreshScrollViewUI(/*refetch=*/false, /*keepPosition=*/true);
}

void RuneInventoryScreen_R39::OnRuneDetalAction(Ref<RunePanelDetail_R39> panel, RunePanelDetail_R39::DETAIL_RUNE_ACTION action)
{
    const Ptr<RuneItem_R39> rune = panel->RuneItem();
    if (!rune) return;
    switch (action) {
    case RunePanelDetail_R39::DETAIL_RUNE_ACTION::SELL: return OnSellRune();
    case RunePanelDetail_R39::DETAIL_RUNE_ACTION::EQUIP: return EquipRune(panel);
    case RunePanelDetail_R39::DETAIL_RUNE_ACTION::REMOVE: return RemoveRune();
    case RunePanelDetail_R39::DETAIL_RUNE_ACTION::UPGRADE:
        return UIManager::Instance()->QueuePush("frontEnd_rune_reinforce_popup",
            New<ScreenInfo>(ScreenInfo{{"rune_item", Holdings()->GetRuneItem(rune->ID)}}), /*showOnTop=*/true);
    }
}

// ---- Room

void RuneInventoryScreen_R39::UpdateRuneLimit()
{
    const int count = Holdings()->GetRune(Kind()).Count();
    // Skill runes have no limit, so their number is written alone; buff runes are shown against
    // the room the manager gives.
    if (!skillRuneInventory) room->Show(count, Holdings()->runeInventorySlot());
    else Write(room->label, ZQXLocalization::Fill("!!R41_SKILL_RUNE_TOTAL", count));
}

void RuneInventoryScreen_R39::OnClickUpgradeInventory()
{
    if (!skillRuneInventory) RuneInventoryUpgradeModal_R39::Offer(RuneInventoryUpgradeModal_R39::Kind::Rune);
}

// ---- The server's news

void RuneInventoryScreen_R39::OnRuneDataUpdated()
{
    if (beltItem) beltItem = Holdings()->GetBeltItemById(beltItem->ID); // it may be gone
    // The chosen runes are found again by id, since an update may bring other objects for them.
    // Those that no longer exist drop out: with A and B chosen and B gone, A stays selected.
    Runes kept;
    for (const std::string& id : RuneSelectedIds)
        if (const Ptr<RuneItem_R39> rune = Holdings()->GetRuneItem(id)) kept.Add(rune);
    Select(kept);
    RefreshScrollViewUI(/*refetch=*/true, /*keepPosition=*/true);
    UpdateRuneLimit();
}

void RuneInventoryScreen_R39::OnUpgradeRune(bool success)
{
    if (!success) return;
    // A new level can move a buff rune within its section, so the list is fetched and sorted
    // again. The slots are redrawn too, as the upgraded rune may be a worn one, which the list
    // leaves out unless the in-use filter is on.
    RefreshScrollViewUI(/*refetch=*/true, /*keepPosition=*/true);
    RedrawSlots();
}
