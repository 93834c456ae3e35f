#include "superstars/trainers/TrainerTileController.h"

#include "engine/core/NotBuilt.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"

TrainerTileData::TrainerTileData(Ptr<WrestlerItem> candidate, bool isPreview)
    : wrestler(std::move(candidate)), wrestlerGroup(wrestler->Form->SSGroup()), bPreview(isPreview)
{
}

void TrainerTileData::UpdateListTargetSS() { NOT_BUILT(); }
void TrainerTileData::UpdateStateAndBuffList(const Ptr<WrestlerItem>&) { NOT_BUILT(); }

DESCRIBE(TrainerTileController) { BUTTONS(OnClickTile) }

void TrainerTileController::Populate(const Ptr<TrainerTileData>& row, const Ptr<Material>&)
{
    NOT_BUILT();
    m_row = row;
}

Ref<SceneObject> TrainerTileController::GetButtonObject() const { return btnTile ? &btnTile->GetObject() : nullptr; }
void TrainerTileController::UpdateTileColorR45() { NOT_BUILT(); }

void TrainerTileController::OnClickTile()
{
    if (m_row) m_row->OnClick();
}
