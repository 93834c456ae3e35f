#include "app/home/R34MainMenuManager.h"

#include "app/home/HomeScreenEventHub.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerRequests.h"
#include "app/profile/SCSManager.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "campaign/ChapterData.h"
#include "core/CountryInfo.h"
#include "core/OptionalFields.h"
#include "core/PerformanceTuner.h"
#include "data/MiscParams.h"
#include "engine/scene/Find.h"
#include "engine/system/Clock.h"
#include "gacha/GachaWeightDataManager.h"
#include "sdk/core/NativeInfo.h"
#include "tutorial/TutorialController.h"

DESCRIBE(R34MainMenuManager)
{
    SCENE("FrontEndScene");
    OPTIONAL_FIELDS(lights)
}

// For a player who has come back after a while. Whoever does so again is given another one, whatever he has learned since.
static bool IsReactivationRewardDue()
{
    if (!SpindleSessionManager::HasInstance() || !TutorialController::Instance()) return false;
    const Ptr<SCSUserAttributes> segment = SpindleSessionManager::Instance()->SCSUserAttributes;
    return segment && segment->isShowReactivation;
}

void R34MainMenuManager::OnFirstFrame()
{
    PerformanceTuner::SetMode(PerformanceTuner::PerformanceMode::Gameplay);
    saveData = PlayerInfoScript::Instance()->SaveData;
    CheckOffers();
    if (!lights) lights = FindObject("UI_FrontEnd_Home/Hall/Lights");
    if (lights) lights->SetActive(MiscParams::Instance().EnableLightsOnHomeScreen);
    ParseGachaWeightData();
    ChapterDataManager::Instance().UpdateTriggerLTT();
    if (IsReactivationRewardDue()) Multiplayer::GetReactiationReward()->Execute();
    if (!std::exchange(SCSManager::isSetLastActiveVersion, true))
        SCSManager::SetSCSAttributes({{"last_active_version", NativeInfo::GetAppVersion()}});
    CountryInfo::GetISOCountryCode(MiscParams::Instance().ValidSKU);
}

void R34MainMenuManager::CheckOffers() { HomeScreenEventHub::EmitEventInTopic(HomeScreenEventHub::CHECK_OFFER, {}); }

void R34MainMenuManager::ParseGachaWeightData() { GachaWeightDataManager::ParseData(); }

void R34MainMenuManager::OnFrame()
{
    offersTotalElapsedSeconds += Clock::GameDelta();
    if (offersTotalElapsedSeconds <= offersUpdateSeconds) return;
    offersTotalElapsedSeconds = 0;
    CheckOffers();
}
