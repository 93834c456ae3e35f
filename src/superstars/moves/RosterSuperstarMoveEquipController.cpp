#include "superstars/moves/RosterSuperstarMoveEquipController.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "net/RequestBuilder.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/moves/MoveInfoTileScript.h"
#include "superstars/moves/MoveTileCell.h"
#include "superstars/moves/RosterSuperstarMoveUpgradeController.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"

static const ScreenFacts s_facts(
    "frontEnd_roster_move_equip", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(RosterSuperstarMoveEquipController)
{
    TEMPLATE("Prefabs/frontEnd_roster_move_equip");
    FIELDS(equippedMovesRoot, selectedMoveRoot)
    BUTTONS(OnClickBack)
}

Routine RosterSuperstarMoveEquipController::PushRoutine(Ptr<ScreenInfo> info)
{
    wrestler = info->Get<Ptr<WrestlerItem>>("wrestler");
    selectedAbility = info->Get<Ptr<AbilityItem>>("ability");
    Populate();
    co_await UIScreen::PushRoutine(info);
}
void RosterSuperstarMoveEquipController::OnFocus()
{
    Populate();
    UIScreen::OnFocus();
}

static int SlotsOf(const WrestlerItem& wrestler) { return std::min(wrestler.Form->AbilitySlot(), wrestler.AbilitySet.Count()); }

void RosterSuperstarMoveEquipController::Populate()
{
    Empty(equippedMovesRoot);
    Empty(selectedMoveRoot);
    for (int slot = 0; slot < SlotsOf(*wrestler); ++slot) AddTile(equippedMovesRoot, wrestler->AbilitySet[slot], true);
    AddTile(selectedMoveRoot, selectedAbility, false);
}

void RosterSuperstarMoveEquipController::AddTile(const Ref<SceneObject>& parent, const Ptr<AbilityItem>& move, bool canBeTapped)
{
    const auto cell = New<MoveTileCell>();
    cell->wrestler = wrestler;
    cell->ability = move;
    if (canBeTapped) cell->onClick = Bind(this, &RosterSuperstarMoveEquipController::OnEquippedAbilityClick);
    const Ref<SceneObject> tile = UITemplates::GetPrefab(cell->GetPrefabName());
    const auto row = Instantiate(tile, parent)->GetComponent<MoveInfoTileScript>();
    row->Populate(cell, /*showUpgradeReady=*/false);
    if (move) return;
    Write(row->MoveName, ZQXLocalization::Get("!!MOVE_FREE_PLACE"));
    Write(row->MoveDesc, ZQXLocalization::Get("!!MOVE_FREE_PLACE_BODY"));
    Switch(row->GemIcon, false);
    Switch(row->MoveTileRoot, false);
}

void RosterSuperstarMoveEquipController::OnEquippedAbilityClick(const Ptr<MoveTileCell>& cell)
{
    const List<Ptr<AbilityItem>>& moves = wrestler->AbilitySet;
    int slot = 0;
    while (slot < SlotsOf(*wrestler) && moves[slot] != cell->ability) ++slot;
    if (slot == SlotsOf(*wrestler)) return;

    const Ptr<AbilityItem> before = moves[slot];
    PlayerInfoScript::Resources().EquipCard(selectedAbility, slot, wrestler);
    List<std::string> ids;
    for (const Ptr<AbilityItem>& move : moves)
        if (move) ids.Add(std::string(move->GetID()));
    const Ptr<TFServerOp> request = Multiplayer::WrestlerAssignActiveMoves(
        std::string(wrestler->Form->ID), ids, Bind(this, [=](RosterSuperstarMoveEquipController& self, bool success, const Value&) {
            self.ActiveMovesUpdateCallback(success, slot, before);
        }));
    request->AlsoIfLost();
    Multiplayer::ExecuteWithBlocking(request);
}

void RosterSuperstarMoveEquipController::ActiveMovesUpdateCallback(bool success, int slot, const Ptr<AbilityItem>& before)
{
    if (!success) { // the place goes back to the move that had it
        if (slot < wrestler->AbilitySet.Count()) wrestler->AbilitySet[slot] = before;
        return Populate();
    }
    const Ref<UIManager>& stack = UIManager::Instance();
    if (const Ref<RosterSuperstarHubController> hub = stack->TryGetScreen<RosterSuperstarHubController>(); hub && hub->tabManager)
        hub->tabManager->RefreshActiveTab();
    // The page of the move goes, too: where it stands now shows the hub.
    if (!stack->QueuePop<RosterSuperstarMoveUpgradeController>()) UIScreen::Back();
}

// The screen below keeps what the player has chosen there.
void RosterSuperstarMoveEquipController::KeepChoiceBelow()
{
    if (const Ref<RosterSuperstarMoveUpgradeController> upgrade =
            UIManager::Instance()->TryGetScreen<RosterSuperstarMoveUpgradeController>()) {
        upgrade->hideOnFocusLost = false;
        upgrade->bUpdateOnFocus = false;
    }
}
void RosterSuperstarMoveEquipController::Back()
{
    KeepChoiceBelow();
    UIScreen::Back();
}
void RosterSuperstarMoveEquipController::CloseScreen()
{
    KeepChoiceBelow();
    UIScreen::CloseScreen();
}
