#include "events/calendar/MonthlyCalendarRewardTileScript.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "events/calendar/MonthlyCalendarController.h"
#include "events/calendar/MonthlyCalendarData.h"
#include "events/calendar/MonthlyCalendarManager.h"
#include "events/calendar/MonthlyCalendarNoticeNode.h"
#include "items/tiles/ItemManager.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using State = MonthlyCalendarRewardState;

DESCRIBE(MonthlyCalendarRewardTileScript)
{
    FIELDS(rewardSpawnPoint, uiClaimed, uiClaimable, uiClock, glowFrameGO, dayVal, timeVal, rewardBG, featuredBGSprite, normalBGSprite,
        claimedBGSprite, btnClaimReward)
    OPTIONAL_FIELDS(uiMissed, claimTween, nextDayEffectTween, claimSound)
    BUTTONS(OnclickClaim, ShowNextRewardDialog)
}

void MonthlyCalendarRewardTileScript::Populate(int index, const MonthlyCalendarRewardInfo& day,
    const Ref<MonthlyCalendarController>& screen, const Ptr<MonthlyCalendarNoticeNode>& notice)
{
    monthlyCalendarData = day;
    dayIndex = index + 1;
    mcController = screen;
    mcNoticeNode = notice;
    GetObject().SetName("Day" + std::to_string(dayIndex));
    Empty(rewardSpawnPoint);
    if (day.rewardData)
        ItemManager::Instance()->PopulateRewardForMonthlyCalendar(rewardSpawnPoint, day.rewardData->RewardEntry(), /*isBonus=*/false);
    ShowState();
}

void MonthlyCalendarRewardTileScript::ShowState()
{
    const State state = RewardState();
    const Ptr<MonthlyCalendarData>& row = monthlyCalendarData.rewardData;
    Write(dayVal, state == State::Claimable ? ZQXLocalization::Get("!!BUTTON_CLAIM") : ZQXLocalization::Fill("!!R34_DLR_DAY", dayIndex));
    Switch(uiMissed, state == State::Missed);
    Switch(uiClaimed, state == State::Claimed);
    Switch(uiClaimable, state == State::Claimable);
    Switch(uiClock, state == State::Nextday);
    Switch(glowFrameGO, state == State::Nextday);
    rewardBG->SetSprite(row && row->Featured ? featuredBGSprite : row && state != State::Claimed ? normalBGSprite : claimedBGSprite);
    btnClaimReward->SetInteractable(state == State::Claimable || state == State::Nextday || mcController->IsToday(dayIndex));
    m_countdown.Stop();
    if (state == State::Nextday) m_countdown = StartRoutine(CallEverySecond(Bind(this, &MonthlyCalendarRewardTileScript::ShowTime)));
}

void MonthlyCalendarRewardTileScript::ShowTime()
{
    Write(timeVal, PlayerInfoScript::BuildSeasonDaysString(mcController->SecondsToReset()));
}

void MonthlyCalendarRewardTileScript::PlayNextDayEffect() { PlayTween(nextDayEffectTween); }

// ---- Taps

void MonthlyCalendarRewardTileScript::OnclickClaim()
{
    if (RewardState() != State::Claimable) return ShowNextRewardDialog();
    if (mcController->SecondsToReset() == 0) return MonthlyCalendarManager::Instance()->GetMonthlyCalendar(); // today's may be another
    btnClaimReward->SetInteractable(false);
    MonthlyCalendarManager::Instance()->ClaimMonthlyCalendarReward(Bind(this, &MonthlyCalendarRewardTileScript::OnClaimed));
}

void MonthlyCalendarRewardTileScript::OnClaimed(bool isGranted)
{
    if (isGranted) {
        if (mcNoticeNode) mcNoticeNode->GiveReward();
        monthlyCalendarData.rewardState = State::Claimed;
    }
    ShowState();
    if (!isGranted) return;
    PlaySound(claimSound);
    PlayTween(claimTween, Bind(mcController.get(), &MonthlyCalendarController::PlayNextDayEffect));
    MonthlyCalendarManager::Instance()->OnBonusUpdate();
}

void MonthlyCalendarRewardTileScript::ShowNextRewardDialog()
{
    if (const Ptr<MonthlyCalendarData> reward = mcController->RewardOfTomorrow())
        UIManager::Instance()->QueuePush("frontEnd_monthly_calendar_claim_dialog", New<ScreenInfo>(ScreenInfo{{"Reward", reward}}), true);
}
