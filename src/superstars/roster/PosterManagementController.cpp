#include "superstars/roster/PosterManagementController.h"

#include "engine/core/NotBuilt.h"
#include "superstars/rows/PosterData.h"
#include "ui/stack/UIManager.h"

DESCRIBE(PosterManagementController) { TEMPLATE("Prefabs/frontEnd_poster_detail"); }

void PosterManagementController::ShowPosterDetailsPopup(const Ptr<PosterData>& poster)
{
    UIManager::Instance()->QueuePush("frontEnd_poster_detail", New<ScreenInfo>(ScreenInfo{{"poster", poster}}));
}

void PosterManagementController::Setup() { NOT_BUILT(); }
