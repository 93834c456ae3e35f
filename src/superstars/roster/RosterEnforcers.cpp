// RosterInventoryController: enforcers for a chapter of the campaign.
#include "superstars/roster/RosterInventoryController.h"

#include "battle/preparation/PVESidebarController.h"
#include "battle/rules/panels/EnforcerEquipController_R46.h"
#include "battle/rules/panels/EnforcerSlotView.h"
#include "campaign/MapCylinderController.h"
#include "campaign/PVEQuestInfoTileScript.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Completion.h"
#include "engine/render/Camera.h"
#include "superstars/model/WrestlerComparer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterRows.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

// The campaign's map lies below this screen.
static void ShowMap(bool on)
{
    const Ref<MapCylinderController> map = MapCylinderController::HasInstance() ? MapCylinderController::Instance() : nullptr;
    if (!map) return;
    if (map->MapCam) map->MapCam->SetComponentEnabled(on);
    Switch(map->CanvasRootNode, on);
    if (on) map->PopulateEnforcer();
}

void RosterInventoryController::OpenEnforcers(const ScreenInfo& info)
{
    slotList = info.TryGet<List<Ptr<EnforcerSlot>>>(EnforcerSlotsKey);
    const bool fromMap = info.TryGet<bool>(EnforcerDidGoFromMapCylinder);
    if (fromMap) ShowMap(false);
    WrestlerToLootDict = GetAvailableWrestlerListInLoot();
    if (enforcerController)
        enforcerController->Populate(
            slotList, info.TryGet<std::string>(EnforcerChapterKey), info.TryGet<bool>(EnforcerDidJoinChapterKey), fromMap);
}

void RosterInventoryController::InitialEnforcerRoster()
{
    MakePortraitMaterials();
    UpdateEnforcerScroll();
}

bool RosterInventoryController::ShouldWrestlerItemAddToScroll(const Ptr<WrestlerItem>& wrestler) const
{
    return IsOfChosenGender(*wrestler->Form->SSGroup()) && !enforcerController->IsUsedEnforcer(wrestler);
}

void RosterInventoryController::UpdateEnforcerScroll()
{
    if (mMode != MenuMode::EnforcerSelect || !enforcerController || !enforcerController->selectedSlot) return;
    const auto mayHelp = [&](const Superstars& all) {
        Superstars result = all;
        result.RemoveIf([&](const Ptr<WrestlerItem>& wrestler) { return !ShouldWrestlerItemAddToScroll(wrestler); });
        return result;
    };
    const WrestlerComparer comparer = BuildSimpleComparer();
    mItemList.clear();
    mWrestlerList = mayHelp(enforcerController->selectedSlot->basicFilteredWrestlers);
    Write(headerText, ZQXLocalization::Fill("!!R46_OWNED", mWrestlerList.Count()));
    comparer.Sort(mWrestlerList);
    AddRowTile(mWrestlerList, Bind(this, &ThisClass::PopulateEnforcerWrestlerTile));
    mGetInLootWrestlerList = mayHelp(enforcerController->selectedSlot->inLootWrestlers);
    AddRowTile(mGetInLootWrestlerList, Bind(this, &ThisClass::PopulateLootJumpWrestlerTileR15));
    ShowItems();
}

void RosterInventoryController::PopulateEnforcerWrestlerTile(Tile tile, Ptr<WrestlerItem> wrestler)
{
    if (PopulateWrestlerTile(tile, wrestler, WrestlerTileMode::RosterInventory)) tile->OnClickCallback = GetOnClickCallBack();
}

// ---- Choosing

// Runs what follows from a pick when the tile has shown it.
void RosterInventoryController::PlaySelection(const Tile& tile, std::function<void(RosterInventoryController&)> chosen)
{
    const Completion<> done = Bind(this, [tile, chosen = std::move(chosen)](RosterInventoryController& self) {
        if (tile && tile->factionSelectTween) tile->factionSelectTween->ResetToBeginning();
        chosen(self);
    });
    PlayTween(tile->factionSelectTween, done);
}

void RosterInventoryController::OnClickSelectEnforcerCallback(Tile tile)
{
    const Ptr<WrestlerItem> wrestler = tile->Wrestler;
    if (!wrestler || !SubscriptionVerification(wrestler->Form)) return;
    PlaySound(selectWrestlerSound);
    const Ref<EnforcerSlotView> place = enforcerController ? enforcerController->selectedSlot : nullptr;
    PlaySelection(tile, [wrestler, place](RosterInventoryController& self) {
        if (!self.enforcerController || self.enforcerController->selectedSlot != place) return; // another place asks for somebody else
        self.OnSelectEnforcerComplete(wrestler);
    });
}

void RosterInventoryController::OnSelectEnforcerComplete(const Ptr<WrestlerItem>& wrestler)
{
    if (!enforcerController) return; // the roster has closed meanwhile
    wrestler->isJustSelected = true;
    enforcerController->EquipEnforcer(wrestler);
    UpdateEnforcerScroll();
}

void RosterInventoryController::OnclickRemoveEnforcer()
{
    if (!enforcerController) return;
    PlaySound(removeWrestlerSound);
    enforcerController->RemoveEnforcer();
    UpdateEnforcerScroll();
}

void RosterInventoryController::EnforcerBack()
{
    if (enforcerController && enforcerController->didFromMap) {
        ShowMap(true);
        PVESidebarController::ShowSidebar(/*show=*/true, /*createIfNeeded=*/false);
        const Ref<PVEQuestInfoTileScript> quest = UIManager::Instance()->TryGetScreen<PVEQuestInfoTileScript>();
        if (quest && MapCylinderController::HasInstance())
            MapCylinderController::Instance()->ReSelectCurrentSelectedQuest(quest->GetLastSelectedQuest());
    }
    OnBack();
}
