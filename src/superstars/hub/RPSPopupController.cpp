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
    BUTTONS(OnClickBack)
}

// In a battle the stack belongs to the battle: the wheel only goes out of sight.
void RPSPopupController::OnClickBack()
{
    if (SceneFlowManager::InBattleScene()) PlayTween(OutroTween);
    else UIScreen::Back();
}
