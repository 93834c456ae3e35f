#include "superstars/moves/RosterSuperstarMoveController_R15.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/moves/MoveInfoTileScript.h"
#include "superstars/moves/MoveMiniTileScript.h"
#include "superstars/moves/MoveTileCell.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"

static const ScreenFacts s_facts(
    "frontEnd_roster_move_default", {.barWhenLeft = TitleBarStays::UnlessHomeComes, .barWhenItComes = TitleBarStays::Always, .preload = 4});

DESCRIBE(RosterSuperstarMoveController_R15)
{
    TEMPLATE("Prefabs/frontEnd_roster_move_default");
    FIELDS(mScroller)
}

static void PopulateMoveInfoTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell)
{
    cell->GetComponent<MoveInfoTileScript>()->Populate(As<MoveTileCell>(row), /*showUpgradeReady=*/true);
}
static void PopulateMoveSection(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell)
{
    cell->GetComponent<MoveInfoSectionScript>()->Populate(*As<MoveTileSection>(row));
}

void RosterSuperstarMoveController_R15::Populate(Ptr<ScreenInfo> info)
{
    const Ptr<WrestlerItem> wrestler = info ? info->TryGet<Ptr<WrestlerItem>>(INFO_WRESTLER) : nullptr;
    if (!wrestler) return;
    const bool isAnother = std::exchange(mWrestler, wrestler) != wrestler;
    mSelected = false;
    ListMoves();
    mScroller->SetData(mMoveList);
    mScroller->Reset(/*keepPosition=*/!isAnother);
}

void RosterSuperstarMoveController_R15::ListMoves()
{
    mMoveList.clear();
    AddHeading("!!MOVES_EQUIPPED");
    for (const Ptr<AbilityItem>& move : mWrestler->AbilitySet) AddMove(move, true, 0); // none in a free place
    AddHeading("!!MOVES_LIST");
    for (const WrestlerItem::AbilityResult& found : mWrestler->GetAllAbilities(MiscParams::Instance().AbilityRevealRarityMax))
        if (!found.unlocked || !PlayerInfoScript::Resources().IsCardEquiped(found.ability, mWrestler))
            AddMove(found.ability, found.unlocked, found.unlock_rarity);
}

void RosterSuperstarMoveController_R15::AddHeading(const char* key)
{
    const auto section = New<MoveTileSection>();
    section->sectionName = ZQXLocalization::Get(key);
    section->DataPopulateCallback = &PopulateMoveSection;
    mMoveList.Add(section);
}
void RosterSuperstarMoveController_R15::AddMove(const Ptr<AbilityItem>& move, bool isUnlocked, int unlockStars)
{
    const auto cell = New<MoveTileCell>();
    cell->wrestler = mWrestler;
    cell->ability = move;
    cell->unlocked = isUnlocked;
    if (!isUnlocked) cell->ability_unlock_level = unlockStars;
    cell->DataPopulateCallback = &PopulateMoveInfoTile;
    cell->onClick = Bind(this, &RosterSuperstarMoveController_R15::OnClickMoveInfoTile);
    mMoveList.Add(cell);
}

void RosterSuperstarMoveController_R15::OnClickMoveInfoTile(const Ptr<MoveTileCell>& cell)
{
    if (mSelected || !cell->unlocked || !cell->ability) return;
    mSelected = true;
    UIManager::Instance()->QueuePush("frontEnd_roster_move_upgrade", New<ScreenInfo>(ScreenInfo{{"moveTile", cell}}));
}

void RosterSuperstarMoveController_R15::OnMiniLockedTileClick(Ref<MoveMiniTileScript> tile)
{
    tile->SetSelectStatus(false);
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!MOVE_LOCKED_TITLE"), tile->LockedDescription);
}

void RosterSuperstarMoveController_R15::OnIntroFinished()
{
    if (const Ref<RosterSuperstarHubController> hub = UIManager::Instance()->TryGetScreen<RosterSuperstarHubController>())
        hub->Handle3DModelVisibility();
}
