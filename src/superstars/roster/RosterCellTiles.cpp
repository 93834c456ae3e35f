// RosterInventoryController: how tiles are filled and tapped in a list that has a cell for each superstar. The game's own lists have rows
// of several; only a template with such cells comes here.
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/TileCells.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"

using Tile = RosterInventoryController::Tile;
using Mode = WrestlerTileMode;

// ---- Filling

// The tile of a cell and its row; no tile for an object without one.
Tile RosterInventoryController::PopulateCell(const Ptr<ScrollerDataBase>& row, const Ref<SceneObject>& cell, Mode mode)
{
    const Tile tile = cell ? cell->GetComponent<WrestlerTileScript>() : nullptr;
    const Ptr<WrestlerTileCell> record = As<WrestlerTileCell>(row);
    if (!tile) return nullptr;
    tile->TileMode = mode;
    tile->Populate(record ? record->wrester : nullptr);
    tile->SetWrestlerPortraitSaturation(mMatRegular);
    return tile;
}

void RosterInventoryController::SetWrestlerLockState(const Tile& tile, const Ptr<WrestlerTileCell>& row)
{
    tile->SetLockStatus(GetWrestlerLockState(row ? row->wrester : nullptr));
}

void RosterInventoryController::PopulateWrestlerTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell)
{
    const Tile tile = PopulateCell(row, cell, Mode::RosterInventory);
    if (!tile) return;
    tile->OnClickCallback = GetOnClickCallBack();
    if (mMode == MenuMode::Inventory) return tile->SetLockStatus(false);
    SetWrestlerLockState(tile, As<WrestlerTileCell>(row));
    if (!tile->SetSelected(mCurrentID)) tile->SetSelected(mWrestlersSelected);
}

void RosterInventoryController::PopulateNewWrestlerTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell)
{
    const Tile tile = PopulateCell(row, cell, Mode::RosterInventoryNewSS);
    if (!tile) return;
    tile->OnClickCallback = Bind(this, &ThisClass::OnNewSSPortraitClicked);
    if (mMode == MenuMode::WrestlerSelect) SetWrestlerLockState(tile, As<WrestlerTileCell>(row));
    else tile->SetLockStatus(false);
}

void RosterInventoryController::PopulateSecretWrestlerTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell)
{
    const Ptr<WrestlerTileCell> record = As<WrestlerTileCell>(row);
    if (cell) PopulateSecretWrestlerTileR15(cell->GetComponent<WrestlerTileScript>(), record ? record->wrester : nullptr);
}

void RosterInventoryController::PopulateGreyedoutWrestlerTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell)
{
    const Tile tile = PopulateCell(row, cell, Mode::RosterInventoryGreyedout);
    if (!tile) return;
    tile->OnClickCallback = Bind(this, &ThisClass::OnGreyedOutPortraitClicked);
    tile->SetWrestlerPortraitSaturation(mMatGrayscale);
    tile->SetLockStatus(false);
}

void RosterInventoryController::PopulateLootJumpWrestlerTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell)
{
    const Tile tile = PopulateCell(row, cell, Mode::GetInLoot);
    if (!tile) return;
    tile->OnClickCallback = Bind(this, &ThisClass::OnLootJumpPortraitClicked);
    tile->SetWrestlerPortraitSaturation(mMatGrayscale);
    tile->SetLockStatus(false);
    if (const Ptr<WrestlerTileCell> record = As<WrestlerTileCell>(row)) tile->GachaIDToJump = record->GachaIDToJump;
}

// ---- Taps: posters of those who can be won

bool RosterInventoryController::ShowPosterOf(const WrestlerItem& wrestler, const std::string& lootID)
{
    const Ptr<PosterData> poster = PosterDataManager::Instance().GetMostRarePoster(wrestler.Form->GroupID());
    if (!poster) return false;
    const auto info = New<ScreenInfo>(ScreenInfo{{"poster", poster}});
    if (!lootID.empty()) info->Add("loot_id", lootID);
    UIManager::Instance()->QueuePush("frontEnd_poster_detail", info);
    return true;
}

void RosterInventoryController::OnLootJumpPortraitClicked(Tile tile)
{
    if (mSelectActive && tile->Wrestler && !tile->GachaIDToJump.empty()) ShowPosterOf(*tile->Wrestler, tile->GachaIDToJump);
}

void RosterInventoryController::OnGreyedOutPortraitClicked(Tile tile)
{
    if (!mSelectActive || mMode == MenuMode::FightCard || !tile->Wrestler) return;
    PlaySound(selectWrestlerSound);
    if (ShowPosterOf(*tile->Wrestler, "")) mSelectActive = false;
}
