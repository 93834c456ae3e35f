#include "app/profile/PlayerRankupControllerLoader.h"

#include "analytics/LKAnalyticsManager.h"
#include "analytics/LKAnalyticsTransaction.h"
#include "app/assets/ZQXSoundPlayer.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/PlayerRankupController.h"
#include "app/startup/TemplateLoaders.h"
#include "campaign/PlayerLeagueData.h"
#include "core/EngineExtensions.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "engine/input/EventSystem.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/GameNoticeNode.h"
#include "items/RewardEntry.h"
#include "social/DeepLinkManager.h"
#include "ui/BackButtonManager.h"
#include "ui/RewardTileScript.h"
#include "ui/UITweenController.h"

DESCRIBE(PlayerRankupControllerLoader)
{
    FIELDS(prefabName)
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
}

const Ref<PlayerRankupController>& PlayerRankupControllerLoader::GetController()
{
    if (!theController)
        theController = static_cast<PlayerRankupController*>(MakeFromTemplate(GetObject(), prefabName, ClassOf<PlayerRankupController>()));
    return theController;
}
void PlayerRankupControllerLoader::DestroyController()
{
    if (theController) DestroySoon(&theController->GetObject());
    theController = nullptr;
}
