#include "store/vip/SubsScheduleRewardNotification.h"

#include "app/home/TopMenuController.h"
#include "app/profile/PlayerInfoScript.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(SubsScheduleRewardNotification)
{
    FIELDS(mSubsScheduleRWNotification, mUnclaimCountLbl)
    BUTTONS(OnClickSubsRewardNotify)
}

SubsScheduleRewardNotification::State SubsScheduleRewardNotification::GetScheduleRewardState(int& nextTime)
{
    nextTime = 0;
    if (PlayerInfoScript::Subscriptions().isAnyRewardAvaiable()) return State::RewardAvaiable;
    nextTime = GetNextClaimTime();
    return nextTime ? State::NoRewardAvaiable : State::AllRewardAreClaimed;
}

int SubsScheduleRewardNotification::GetNextClaimTime()
{
    int first = 0;
    for (const Ptr<PlayerSubsData>& record : PlayerInfoScript::Subscriptions().GetAllSubscriptionGroup())
        if (const int next = record->GetMinTimeForNextClaimReward(); next > 0 && (first == 0 || next < first)) first = next;
    return first;
}

void SubsScheduleRewardNotification::Listen(bool listens)
{
    if (!PlayerInfoScript::HasInstance()) return;
    const auto update = Bind(this, &SubsScheduleRewardNotification::OnUpdatePlayerSubsScheduleRewards);
    for (const Ptr<PlayerSubsData>& record : PlayerInfoScript::Subscriptions().GetAllSubscriptionGroup()) {
        record->onUpdateSubsScheduleRewards -= update;
        if (listens) record->onUpdateSubsScheduleRewards += update;
    }
}

void SubsScheduleRewardNotification::OnEnterHome(bool addListener)
{
    if (addListener) Listen(true);
    mCoroutine.Stop();
    int next = 0;
    const State state = GetScheduleRewardState(next);
    Switch(mSubsScheduleRWNotification, state == State::RewardAvaiable);
    Write(mUnclaimCountLbl, Grouped(PlayerInfoScript::Subscriptions().SubsScheduleRewardUnclaimCount()));
    if (state == State::RewardAvaiable) next = GetNextClaimTime(); // the count grows then
    if (next > 0) mCoroutine = StartRoutine(LookAgainAfter(float(PlayerSubsData::RemainTimeDelta(next))));
}

Routine SubsScheduleRewardNotification::LookAgainAfter(float seconds)
{
    co_await Seconds(std::max(seconds, 1.0f));
    OnEnterHome(false);
}

void SubsScheduleRewardNotification::OnLeavingHome()
{
    Switch(mSubsScheduleRWNotification, false);
    mCoroutine.Stop();
    Listen(false);
}

void SubsScheduleRewardNotification::OnDestroyed() { Listen(false); }

void SubsScheduleRewardNotification::OnClickSubsRewardNotify()
{
    const Ref<UIScreen> top = UIManager::Instance()->TopScreen();
    if (top && top->m_PrefabShortName != "frontEnd_main_menu_root") return;
    TopMenuController::Instance()->OpenVipRoom(New<ScreenInfo>(ScreenInfo{{"show_schedule_reward_popup", true}}));
}
