#include "events/calendar/MonthlyCalendarController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "events/calendar/CalendarRequests.h"
#include "events/calendar/MonthlyCalendarData.h"
#include "events/calendar/MonthlyCalendarManager.h"
#include "events/calendar/MonthlyCalendarNoticeNode.h"
#include "events/calendar/MonthlyCalendarRewardTileScript.h"
#include "events/missions/MissionRewardTile.h"
#include "items/tiles/ItemManager.h"
#include "superstars/tiles/SkinTileScript.h"
#include "ui/lists/ScrollRectEnsureVisible.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

static const ScreenFacts s_facts("frontEnd_monthly_calendar", {.barWhenLeft = TitleBarStays::WhenScreenComes});

DESCRIBE(MonthlyCalendarController)
{
    TEMPLATE("Prefabs/frontEnd_monthly_calendar");
    FIELDS(rewardListGrid, rewardTileGO, inprogressUI, claimableUI, checkBackLaterUI, rewardUI, bonusSpawnPoint, infoButtonGO,
        bonusProgressText, resetCalendarTitle, bonusProgressSlider, btnClaimBonus, scrollRect)
    OPTIONAL_FIELDS(claimBonusTween, claimSound)
    BUTTONS(OnClickClaimBonus, OnClickInfoButton)
}

// ---- Coming

void MonthlyCalendarController::OnEnabled()
{
    UIScreen::OnEnabled();
    if (const Ref<MonthlyCalendarManager> manager = MonthlyCalendarManager::Instance()) {
        Follow(this, manager->OnCalendarUpdate, &MonthlyCalendarController::OnCalendarUpdate);
        Follow(this, manager->OnBonusUpdate, &MonthlyCalendarController::OnBonusUpdate);
    }
    EverySecond(this, &MonthlyCalendarController::ShowTime);
}

Routine MonthlyCalendarController::PushRoutine(Ptr<ScreenInfo> info)
{
    mcNoticeNode = info ? info->TryGet<Ptr<MonthlyCalendarNoticeNode>>("notice") : nullptr;
    m_hasClaimedRest = false;
    PopulateBonus();
    OnCalendarUpdate();
    if (SecondsToReset() == 0) MonthlyCalendarManager::Instance()->GetMonthlyCalendar(); // none is known, or only yesterday's
    return UIScreen::PushRoutine(std::move(info));
}

void MonthlyCalendarController::OnCalendarUpdate()
{
    currentCalendarInfo = MonthlyCalendarManager::Instance()->currentCalendarInfo;
    if (!currentCalendarInfo) return;
    m_refresh.Stop();
    if (SecondsToReset() > 0) m_hasAskedForNextDay = false;
    PopulateBonus();
    PopulateCalendar();
    ShowTime();
    ScrollToTodayReward();
}

void MonthlyCalendarController::OnBonusUpdate() { PopulateBonus(); }

// ---- The days

void MonthlyCalendarController::PopulateCalendar()
{
    const List<MonthlyCalendarRewardInfo>& days = currentCalendarInfo->rewardList;
    while (listRewardTile.Count() < days.Count())
        listRewardTile.Add(Instantiate(rewardTileGO, rewardListGrid)->GetComponent<MonthlyCalendarRewardTileScript>());
    for (int i = 0; i < listRewardTile.Count(); ++i) {
        const Ref<MonthlyCalendarRewardTileScript>& tile = listRewardTile[size_t(i)];
        Switch(tile, i < days.Count());
        if (i < days.Count()) tile->Populate(i, days[size_t(i)], this, mcNoticeNode);
    }
}

void MonthlyCalendarController::ScrollToTodayReward()
{
    const int today = currentCalendarInfo->dayIndex - 1;
    if (today >= 0 && today < listRewardTile.Count())
        scrollRect->TopViewOnItem(&listRewardTile[size_t(today)]->GetObject().GetRectTransform());
}

// After the last day of a month the next one begins at the front.
Ptr<MonthlyCalendarData> MonthlyCalendarController::RewardOfTomorrow() const
{
    const List<MonthlyCalendarRewardInfo>& days = currentCalendarInfo->rewardList;
    const int tomorrow =
        days.FindIndex([](const MonthlyCalendarRewardInfo& day) { return day.rewardState == MonthlyCalendarRewardState::Nextday; });
    return days[size_t(std::max(tomorrow, 0))].rewardData;
}

void MonthlyCalendarController::PlayNextDayEffect()
{
    for (const Ref<MonthlyCalendarRewardTileScript>& tile : listRewardTile)
        if (tile->RewardState() == MonthlyCalendarRewardState::Nextday) return tile->PlayNextDayEffect();
}

// ---- The time

int64_t MonthlyCalendarController::SecondsToReset() const
{
    return currentCalendarInfo ? std::max<int64_t>(int64_t(currentCalendarInfo->resetDayTime) - TFUtils::EpochTimeUint(), 0) : 0;
}

void MonthlyCalendarController::ShowTime()
{
    Switch(resetCalendarTitle, bool(currentCalendarInfo));
    if (!currentCalendarInfo) return;
    constexpr int64_t kDay = 86400;
    const DateTime now = TFUtils::ServerTimeUtc();
    const int days = DaysInMonth(now.Year(), now.Month()) - now.Day();
    const int64_t left = SecondsToReset();
    Write(resetCalendarTitle,
        ZQXLocalization::Fill("!!R34_DLR_RESETCOUNTER", PlayerInfoScript::BuildSeasonDaysString(days ? days * kDay : left)));
    if (left == 0 && !m_refresh) m_refresh = StartRoutine(AskForNextDay());
}

// Soon after the day has ended, then each minute until the server knows of a new one.
Routine MonthlyCalendarController::AskForNextDay()
{
    constexpr double kFirst = 5, kAgain = 60; // s
    co_await Seconds(std::exchange(m_hasAskedForNextDay, true) ? kAgain : kFirst);
    Multiplayer::GetMonthlyCalendar()->Execute();
    co_await Seconds(kAgain);
}

// ---- The bonus

void MonthlyCalendarController::PopulateBonus()
{
    using enum BonusState;
    const Ptr<MonthlyCalendarBonusData> bonus = currentCalendarInfo ? currentCalendarInfo->GetNextBonus() : nullptr;
    currentBonusState = !bonus ? CheckBackLater : currentCalendarInfo->IsBonusClaimable() ? Claimable : Inprogress;
    Switch(claimBonusTween, false);
    Switch(inprogressUI, currentBonusState == Inprogress);
    Switch(claimableUI, currentBonusState == Claimable);
    Switch(checkBackLaterUI, currentBonusState == CheckBackLater && currentCalendarInfo);
    Switch(rewardUI, bool(bonus));
    btnClaimBonus->SetInteractable(currentBonusState == Claimable);
    Empty(bonusSpawnPoint);
    if (!bonus) return;
    bonusGO = ItemManager::Instance()->PopulateRewardForMonthlyCalendar(bonusSpawnPoint, bonus->RewardEntry(), /*isBonus=*/true);
    const int claims = std::max(currentCalendarInfo->GetCurrentClaimNumber(), 0);
    Write(bonusProgressText, Grouped(claims) + "/" + Grouped(bonus->ClaimTarget));
    bonusProgressSlider->SetValue(float(claims) / float(bonus->ClaimTarget));
}

void MonthlyCalendarController::OnClickClaimBonus()
{
    if (currentBonusState != BonusState::Claimable) return;
    btnClaimBonus->SetInteractable(false);
    MonthlyCalendarManager::Instance()->ClaimMonthlyCalendarBonus(Bind(this, &MonthlyCalendarController::OnBonusClaimed));
}

void MonthlyCalendarController::OnBonusClaimed(bool isGranted)
{
    if (isGranted) StartRoutine(EndBonusClaim());
    else PopulateBonus();
}

Routine MonthlyCalendarController::EndBonusClaim()
{
    constexpr double kCelebration = 0.6; // s
    PlaySound(claimSound);
    Switch(claimableUI, false);
    Switch(claimBonusTween, true);
    PlayTween(claimBonusTween);
    if (bonusGO) {
        if (const Ref<MissionRewardTile> tile = bonusGO->GetComponent<MissionRewardTile>()) tile->PlayMonthlyCalendarClaimTween();
        if (const Ref<SkinTileScript> skin = bonusGO->GetComponent<SkinTileScript>()) skin->PlayMonthlyCalendarClaimTween();
    }
    co_await Seconds(kCelebration);
    PopulateBonus();
}

void MonthlyCalendarController::OnClickInfoButton()
{
    UIToolTipController::Instance()->Show(
        infoButtonGO, {.fixedWidth = 0, .fixedHeight = 0, .timeout = 5}, ZQXLocalization::Get("!!R34_DLR_HELPTEXT"));
}

// ---- Leaving

void MonthlyCalendarController::CloseScreen()
{
    if (m_closing) return;
    if (std::exchange(m_hasClaimedRest, true)) return UIScreen::CloseScreen();
    m_closing = StartRoutine(ClaimAndClose());
}

Routine MonthlyCalendarController::ClaimAndClose()
{
    constexpr double kToSee = 1.8; // s
    const auto isAnswered = [] { return !MonthlyCalendarManager::Instance()->IsClaiming(); };
    co_await Until(isAnswered); // of a tap just before
    const int before = currentCalendarInfo ? currentCalendarInfo->GetCurrentClaimNumber() + currentCalendarInfo->lastClaim : 0;
    for (const Ref<MonthlyCalendarRewardTileScript>& tile : listRewardTile)
        if (tile->RewardState() == MonthlyCalendarRewardState::Claimable) {
            tile->OnclickClaim();
            break;
        }
    co_await Until(isAnswered);
    OnClickClaimBonus(); // which today's claim may have brought
    co_await Until(isAnswered);
    if (currentCalendarInfo && currentCalendarInfo->GetCurrentClaimNumber() + currentCalendarInfo->lastClaim != before)
        co_await Seconds(kToSee);
    if (currentCalendarInfo) MonthlyCalendarManager::Instance()->closedUntil = currentCalendarInfo->resetDayTime;
    PlayerInfoScript::Player().RemoveAllNotice(MonthlyCalendarNoticeNode::kType);
    PlayerInfoScript::Instance()->SaveLK();
    UIScreen::CloseScreen();
}

void MonthlyCalendarController::OnDestroyed()
{
    if (mcNoticeNode) mcNoticeNode->Active = false; // the next notice may come
    UIScreen::OnDestroyed();
}
