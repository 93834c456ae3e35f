#include "superstars/hub/RPSPopupController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/startup/SceneFlowManager.h"
#include "core/OptionalFields.h"
#include "data/ODLMiscData.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static const ScreenFacts s_facts(
    "all_rps_popup", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always, .keepsGemInfo = true});

DESCRIBE(RPSPopupController)
{
    TEMPLATE("Prefabs/all_rps_popup");
    OPTIONAL_FIELDS(WheelSprite)
    BUTTONS(OnClickBack)
}

Routine RPSPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    if (WheelSprite)
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(ODLMiscDataManager::Instance().GetODLPath("rpsWheel"), WheelSprite);
    co_await UIScreen::PushRoutine(info);
}

// In a battle the stack belongs to the battle: the wheel only goes out of sight.
void RPSPopupController::OnClickBack()
{
    if (SceneFlowManager::InBattleScene()) PlayTween(OutroTween);
    else UIScreen::Back();
}
