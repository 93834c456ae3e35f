#include "events/calendar/DailyRewardNoticeNode.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "events/calendar/DailyRewardData.h"
#include "events/calendar/GameNoticeManager.h"
#include "net/Granted.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"

void DailyRewardNoticeNode::CreateDailyRewardNotice(int day)
{
    auto notice = New<DailyRewardNoticeNode>();
    notice->ID = std::to_string(day);
    notice->DayCount = day;
    GameNoticeManager::SaveNoticeNode(notice);
}

void DailyRewardNoticeNode::PopulateAndStart()
{
    int day = DayCount;
    Active = true;
    UIManager::Instance()->QueuePush("frontEnd_daily_reward",
        New<ScreenInfo>(
            ScreenInfo{{"reward", DailyRewardDataManager::Instance().FindDay(day)}, {"notice", Ptr<GameNoticeNode>(Self(this))}}));
}

void DailyRewardNoticeNode::GiveReward()
{
    Active = false;
    PlayerInfoScript::Player().DailyRewardNotificationProgress = DayCount;
    PlayerInfoScript::Player().RemoveNotice(Self(this));
    PlayerInfoScript::Instance()->SaveLK();
}

void DailyRewardNoticeNode::Deserialize(const Value& record) { DayCount = TFUtils::LoadInt(record, "DailyReward_DayCount", 0); }

// The day, and then what it brings.
static void OnDailyRewards(MessageCursor data)
{
    if (data.Current().IsList() && data.Current().Count() > 1) DailyRewardNoticeNode::CreateDailyRewardNotice(data.Current()[0].To<int>());
}
static const bool s_added =
    ICMultiplayer::AddFeature([](ICMultiplayer& hub) { hub.On(ICMPMessageType::GET_DAILY_REWARDS, Granted(OnDailyRewards)); });
