// How the lessons about speed and auto-play end.
#include "app/profile/SpindleSettingManager.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "battle/session/LKGame_R50.h"
#include "tutorial/lessons/LessonWords.h"
#include "tutorial/TutorialController.h"

// Their hit areas make them easier to press, once nobody points at them any more.
static void FreeButtons(const BattleHudControllerUI_R50& hud)
{
    for (const Ref<AutoPlayAndSpeedUpUI_R58>& button : {hud.speedupUI, hud.autoplayUI})
        if (button) button->TurnOnOffCollider(true);
}

// Nothing is played while somebody is being taught.
static Routine PlayOnByItself()
{
    co_await Until([] { return !TutorialController::IsTeaching(); });
    co_await NextFrame();
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (hud && hud->autoplayUI) hud->autoplayUI->CallAutoPlayLogic(true);
}

static const LessonActions s_actions{
    {"SpeedupTutEndCallback_R58",
        [](TutorialController&, const std::string&) {
            const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
            if (!hud || hud->ShouldShowAutoplayTutorial()) return;
            FreeButtons(*hud);
            const Ref<LKGame_R50> battle = LKGame_R50::Instance();
            if (battle && battle->isAutoPlay) hud->StartRoutine(PlayOnByItself());
        }},
    {"AutoplayTutEndCallback_R58",
        [](TutorialController&, const std::string&) {
            const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
            if (!hud) return;
            FreeButtons(*hud);
            SpindleSettingManager::SetSetting("auto_play", false); // for this match only: the next one is the player's again
            hud->StartRoutine(PlayOnByItself());
        }},
};
