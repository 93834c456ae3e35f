#include "events/calendar/MonthlyCalendarNoticeNode.h"

#include "app/home/HomeVisit.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/LoadingScreenController.h"
#include "events/calendar/GameNoticeManager.h"
#include "social/DeepLinkManager.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"

void MonthlyCalendarNoticeNode::CreateMonthlyCalendarNotice()
{
    const auto isOne = [](const Ptr<GameNoticeNode>& notice) { return notice->Type() == kType; };
    if (!PlayerInfoScript::Player().Notices.Any(isOne)) GameNoticeManager::SaveNoticeNode(New<MonthlyCalendarNoticeNode>());
}

void MonthlyCalendarNoticeNode::PopulateAndStart()
{
    if (LoadingScreenController::Instance() || DeepLinkManager::IsJumping() || TutorialController::IsTeaching()) return;
    Active = true;
    UIManager::Instance()->QueuePush("frontEnd_monthly_calendar", New<ScreenInfo>(ScreenInfo{{"notice", Self(this)}}));
    HomeVisit::HasTold("frontEnd_monthly_calendar");
}

void MonthlyCalendarNoticeNode::GiveReward()
{
    Active = false;
    PlayerInfoScript::Player().RemoveAllNotice(kType);
    PlayerInfoScript::Instance()->SaveLK();
}
