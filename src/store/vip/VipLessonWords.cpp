// What lessons about VIP ask for and do.
#include "app/profile/PlayerInfoScript.h"
#include "store/vip/PlayerSubscriptions.h"
#include "tutorial/lessons/LessonWords.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialEvent.h"

static const LessonActions s_vipActions{
    {"VipR25_StartVipActive", [](TutorialController& lessons, const std::string&) { lessons.StartTutorial("VipR25_VipActive_State_1"); }},
    {"VipR25_HideClonePointer", [](TutorialController& lessons, const std::string&) { lessons.SetHandVisible(false); }},
    {"VipR25_ShowVipPromotionBar", [](TutorialController&, const std::string&) { TutorialEvent::onShowVipPromotionBar(true); }},
    {"VipR25_FinishVipActiveTutorial",
        [](TutorialController& lessons, const std::string&) {
            lessons.CompleteBlock("VipR25_VipActive");
            TutorialEvent::onFinishVipR25Tutorial();
        }},
    {"VipR25_FinishInActiveTutorial",
        [](TutorialController& lessons, const std::string&) {
            lessons.CompleteBlock("VipR25_VipInActive");
            TutorialEvent::onFinishVipR25Tutorial();
        }},
    {"VipR25_FinishAmbushTutorial", [](TutorialController& lessons, const std::string&) { lessons.CompleteBlock("VipR25_Ambush"); }},
};
static const LessonConditions s_vipConditions{
    {"VipR25_IsSubscriber", [](const std::string&) { return PlayerInfoScript::Subscriptions().HaveAnyGroupIsSubscriber(); }},
};
