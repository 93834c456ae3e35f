#include "battle/rules/panels/EnforcerEquipController_R46.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/EnforcerSlot.h"
#include "battle/rules/panels/EnforcerSlotView.h"
#include "campaign/CampaignRequests.h"
#include "campaign/PVEManager_R46.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Button.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"

DESCRIBE(EnforcerEquipController_R46)
{
    FIELDS(list, slotPattern, confirmButton)
    BUTTONS(OnClickAutoFill, OnClickConfirm)
    HOLDS(m_slots)
}

static void UpdateRoster(const Component& panel)
{
    if (const Ref<RosterInventoryController> roster = panel.GetComponentAbove<RosterInventoryController>()) roster->UpdateEnforcerScroll();
}

// By group: the server's news replace the player's superstars.
static bool Holds(const EnforcerSlot& slot, const Ptr<WrestlerItem>& wrestler)
{
    return wrestler && slot.equippedWrestler && slot.equippedWrestler->Form->GroupID() == wrestler->Form->GroupID();
}

void EnforcerEquipController_R46::Populate(const List<Ptr<EnforcerSlot>>& slots, const std::string& chapterID, bool didJoin, bool fromMap)
{
    m_slots = slots;
    m_slots.RemoveIf([](const Ptr<EnforcerSlot>& slot) { return !slot || !slot->Form; });
    currentChapterID = chapterID;
    didJoinChapter = didJoin;
    didFromMap = fromMap;
    isChanged = false;

    List<std::string> groupsInLoot;
    for (const auto& [group, lootID] : RosterInventoryController::GetAvailableWrestlerListInLoot()) groupsInLoot.Add(group);
    ClearLines(*list);
    m_views.clear();
    for (const Ptr<EnforcerSlot>& slot : m_slots) {
        EnforcerSlotView& view = AddLine(slotPattern, list);
        view.Populate(*slot, groupsInLoot);
        view.onClick = Bind(this, &EnforcerEquipController_R46::Select);
        m_views.Add(&view);
    }
    selectedSlot = m_views.empty() ? nullptr : m_views.front();
    Refresh();
}

void EnforcerEquipController_R46::Select(Ref<EnforcerSlotView> view)
{
    selectedSlot = view;
    Refresh();
    UpdateRoster(*this);
}

void EnforcerEquipController_R46::Refresh()
{
    for (const Ref<EnforcerSlotView>& view : m_views) view->Refresh(view == selectedSlot);
    confirmButton->SetInteractable(isChanged && didJoinChapter && !m_isSaving);
}

void EnforcerEquipController_R46::Changed()
{
    isChanged = true;
    Refresh();
}

// ---- Choosing

bool EnforcerEquipController_R46::MayEquip() const
{
    if (!didJoinChapter && SimplePopupController::HasInstance())
        Tell("!!R46_ENFORCER_EMPTY_WARN_TITLE", "!!R49_ENFORCER_WARNING_JOIN_CHAPTER");
    return didJoinChapter && selectedSlot && !m_isSaving;
}

void EnforcerEquipController_R46::EquipEnforcer(const Ptr<WrestlerItem>& wrestler)
{
    if (!MayEquip()) return;
    for (const Ref<EnforcerSlotView>& view : m_views)
        if (Holds(*view->slot, wrestler)) view->slot->equippedWrestler = nullptr;
    selectedSlot->slot->equippedWrestler = wrestler;
    Changed();
}

void EnforcerEquipController_R46::RemoveEnforcer()
{
    if (!selectedSlot || m_isSaving) return;
    selectedSlot->slot->equippedWrestler = nullptr;
    Changed();
}

bool EnforcerEquipController_R46::IsUsedEnforcer(const Ptr<WrestlerItem>& wrestler) const
{
    return m_views.Any([&](const Ref<EnforcerSlotView>& view) { return Holds(*view->slot, wrestler); });
}

void EnforcerEquipController_R46::UpdateSelectedEnforcer()
{
    auto renew = [](Ptr<WrestlerItem>& wrestler) {
        if (wrestler) wrestler = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(wrestler->Form->GroupID());
    };
    for (const Ref<EnforcerSlotView>& view : m_views) {
        renew(view->slot->equippedWrestler);
        std::ranges::for_each(view->basicFilteredWrestlers, renew);
        view->basicFilteredWrestlers.RemoveIf([](const Ptr<WrestlerItem>& wrestler) { return !wrestler; });
    }
    Refresh();
}

void EnforcerEquipController_R46::OnClickAutoFill()
{
    if (!MayEquip()) return;
    for (const Ref<EnforcerSlotView>& view : m_views) {
        EnforcerSlot& slot = *view->slot;
        if (slot.equippedWrestler) continue;
        EnforcerSlot trial = slot;
        for (const Ptr<WrestlerItem>& candidate : view->basicFilteredWrestlers) {
            trial.equippedWrestler = candidate;
            if (!IsUsedEnforcer(candidate) && trial.FinalBoost() > slot.FinalBoost()) slot.equippedWrestler = candidate;
        }
        if (slot.equippedWrestler) Changed();
    }
    UpdateRoster(*this);
}

// ---- Saving

void EnforcerEquipController_R46::OnClickConfirm()
{
    if (!isChanged || !didJoinChapter || m_isSaving) return;
    ValueList enforcers;
    for (const Ref<EnforcerSlotView>& view : m_views) {
        const Ptr<WrestlerItem>& enforcer = view->slot->equippedWrestler;
        enforcers.push_back(ValueMap{{view->slot->Form->ID, enforcer ? std::string(enforcer->Form->GroupID()) : std::string()}});
    }
    m_isSaving = true;
    Refresh();
    const std::string& book = PlayerInfoScript::Books().currentBook;
    Multiplayer::EquipEnforcer(
        book, currentChapterID, PlayerInfoScript::Player().GameDifficulty, enforcers, Bind(this, &EnforcerEquipController_R46::OnAnswered))
        ->AlsoIfLost()
        ->Execute();
}

void EnforcerEquipController_R46::OnAnswered(bool succeeded, const Value&)
{
    m_isSaving = false;
    if (!Ref(this)) return; // the roster has closed
    if (succeeded) {
        for (size_t i = 0; i < m_slots.size(); ++i) m_slots[i]->equippedWrestler = m_views[i]->slot->equippedWrestler;
        isChanged = false;
    }
    Refresh();
}
