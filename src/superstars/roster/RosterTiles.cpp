// RosterInventoryController: one way to fill a tile for each state of a superstar.
#include "superstars/roster/RosterInventoryController.h"

#include "engine/render/Material.h"
#include "engine/scene/Transform.h"
#include "events/contests/superstars/CSSTourDataBase_R48.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"

using Tile = RosterInventoryController::Tile;
using Mode = WrestlerTileMode;

void RosterInventoryController::MakePortraitMaterials()
{
    const auto withSaturation = [&](float saturation) {
        const Ptr<Material> material = mMatSource ? mMatSource->Copy() : New<Material>("Portrait");
        material->SetFloat("_Saturation", saturation);
        return material;
    };
    mMatRegular = withSaturation(1);
    mMatGrayscale = withSaturation(0.3f);
}

// ---- What all states share

Tile RosterInventoryController::PopulateWrestlerTile(const Tile& tile, const Ptr<WrestlerItem>& wrestler, Mode mode)
{
    if (!tile) return tile;
    tile->TileMode = mode;
    tile->Populate(wrestler, 0, this);
    tile->SetLockStatus(false);
    tile->SetWrestlerPortraitSaturation(mMatRegular);
    return tile;
}

void RosterInventoryController::SetWrestlerLockStateR15(const Tile& tile, const Ptr<WrestlerItem>& wrestler)
{
    tile->SetLockStatus(GetWrestlerLockState(wrestler));
}

void RosterInventoryController::ShowContestBoost(const Tile& tile)
{
    const Ptr<CSSTourDataBase_R48> tour = GetTabMode() == TabMode::LT_Boost ? OpenContestTour() : nullptr;
    const std::optional<int> bonus = tour && tile->Wrestler ? tour->GetRBECurrencyBonus(*tile->Wrestler) : std::nullopt;
    if (bonus) tile->PopulateCSSBoost(*tour, bonus);
}

static bool IsRecruitedByShards(const WrestlerItem& wrestler)
{
    return wrestler.CanFuseOrRecruitByShard() && wrestler.Form->SSGroup()->ShardTargetRarity() >= wrestler.GetIntRarity();
}

// ---- The states

void RosterInventoryController::PopulateWrestlerTileR15(Tile tile, Ptr<WrestlerItem> wrestler)
{
    if (!PopulateWrestlerTile(tile, wrestler, Mode::RosterInventory)) return;
    tile->OnClickCallback = GetOnClickCallBack();
    ShowContestBoost(tile);
    if (!ShowsLocks()) return;
    SetWrestlerLockStateR15(tile, wrestler);
    if (!tile->SetSelected(mCurrentID)) tile->SetSelected(mWrestlersSelected);
}

void RosterInventoryController::PopulateNewWrestlerTileR15(Tile tile, Ptr<WrestlerItem> wrestler)
{
    if (!PopulateWrestlerTile(tile, wrestler, Mode::RosterInventoryNewSS)) return;
    if (IsRecruitedByShards(*wrestler)) {
        tile->OnClickCallback = Bind(this, &ThisClass::OnPortraitClicked);
        mRecruitedSSTile = tile;
    } else {
        tile->OnClickCallback = Bind(this, &ThisClass::OnNewSSPortraitClicked);
    }
    if (mMode == MenuMode::WrestlerSelect) SetWrestlerLockStateR15(tile, wrestler);
}

// They say nothing of themselves: no link to the list's badges either.
void RosterInventoryController::PopulateSecretWrestlerTileR15(Tile tile, Ptr<WrestlerItem> wrestler)
{
    if (!tile) return;
    tile->mWrestlerStatus = WrestlerDisplayStatus::Empty;
    tile->TileMode = Mode::RosterInventorySecret;
    tile->Populate(wrestler);
    tile->SetLockStatus(false);
    tile->OnClickCallback = Bind(this, &ThisClass::OnSecretWrestlerSelected);
}

void RosterInventoryController::PopulateLocWrestlerTileR23(Tile tile, Ptr<WrestlerItem> wrestler)
{
    if (!tile) return;
    PopulateSecretWrestlerTileR15(tile, wrestler);
    tile->SetLockStatus(true);
    ShowContestBoost(tile);
}

void RosterInventoryController::PopulateGreyedoutWrestlerTileR15(Tile tile, Ptr<WrestlerItem> wrestler)
{
    if (!PopulateWrestlerTile(tile, wrestler, Mode::RosterInventoryGreyedout)) return;
    tile->OnClickCallback = Bind(this, &ThisClass::OnPortraitClicked);
    tile->SetWrestlerPortraitSaturation(mMatGrayscale);
    ShowContestBoost(tile);
}

void RosterInventoryController::PopulateLootJumpWrestlerTileR15(Tile tile, Ptr<WrestlerItem> wrestler)
{
    if (!PopulateWrestlerTile(tile, wrestler, Mode::GetInLoot)) return;
    if (IsRecruitedByShards(*wrestler)) mRecruitedSSTile = tile;
    tile->OnClickCallback = Bind(this, &ThisClass::OnPortraitClicked);
    tile->SetWrestlerPortraitSaturation(mMatGrayscale);
    tile->GachaIDToJump = WrestlerToLootDict.Get(wrestler->Form->GroupID());
    ShowContestBoost(tile);
}

void RosterInventoryController::PopulateGoToManageWrestlerTileR15(Tile tile, Ptr<WrestlerItem> wrestler)
{
    if (!PopulateWrestlerTile(tile, wrestler, Mode::RosterInventory)) return;
    tile->OnClickCallback = Bind(this, &ThisClass::OnNeedMoreTrainerPortraitClicked);
}
