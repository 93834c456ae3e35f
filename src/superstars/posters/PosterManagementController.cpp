#include "superstars/posters/PosterManagementController.h"

#include "app/home/MenuType.h"
#include "engine/core/NotBuilt.h"
#include "superstars/rows/PosterData.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"

static const ScreenFacts s_facts("frontEnd_poster_detail",
    {.menus = {MenuType::Poster_Detail}, .barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(PosterManagementController) { TEMPLATE("Prefabs/frontEnd_poster_detail"); }

void PosterManagementController::ShowPosterDetailsPopup(const Ptr<PosterData>& poster)
{
    UIManager::Instance()->QueuePush("frontEnd_poster_detail", New<ScreenInfo>(ScreenInfo{{"poster", poster}}));
}

void PosterManagementController::Setup() { NOT_BUILT(); }
