#pragma once
#include "engine/core/Enum.h"
#include "events/calendar/MonthlyCalendarInfo.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class Button;
class MonthlyCalendarNoticeNode;
class MonthlyCalendarRewardTileScript;
class ScrollRectEnsureVisible;
class Slider;
class Text;
class UITweenController;

// The month's calendar: a reward for each day, and a bonus for many of them. Who closes it takes along what is still open.
// Parameter: "notice", when it has opened by itself.
class MonthlyCalendarController : public UIScreen {
    COMPONENT(MonthlyCalendarController, UIScreen)
public:
    ENUM_IN_CLASS(BonusState, Inprogress = 0, Claimable, Claimed, CheckBackLater)

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void CloseScreen() override;
    void OnEnabled() override;
    void OnDestroyed() override;

    void OnClickClaimBonus();
    void OnClickInfoButton();

    // ---- For the days
    bool IsToday(int day) const { return currentCalendarInfo && currentCalendarInfo->dayIndex == day; }
    int64_t SecondsToReset() const; // never negative
    Ptr<MonthlyCalendarData> RewardOfTomorrow() const;
    void PlayNextDayEffect();

private:
    void OnCalendarUpdate();
    void OnBonusUpdate();
    void PopulateBonus();
    void PopulateCalendar();
    void ShowTime();
    void OnBonusClaimed(bool isGranted);
    Routine EndBonusClaim();
    void ScrollToTodayReward();
    Routine AskForNextDay();
    Routine ClaimAndClose();

    Ref<SceneObject> rewardListGrid, rewardTileGO, inprogressUI, claimableUI, checkBackLaterUI, rewardUI, bonusSpawnPoint, infoButtonGO;
    Ref<Text> bonusProgressText, resetCalendarTitle;
    Ref<Slider> bonusProgressSlider;
    Ref<Button> btnClaimBonus;
    Ref<ScrollRectEnsureVisible> scrollRect;
    Ref<UITweenController> claimBonusTween;
    Ptr<AudioClip> claimSound;

    Ptr<MonthlyCalendarInfo> currentCalendarInfo;
    List<Ref<MonthlyCalendarRewardTileScript>> listRewardTile; // one for each day
    BonusState currentBonusState = BonusState::CheckBackLater;
    Ref<SceneObject> bonusGO;
    Ptr<MonthlyCalendarNoticeNode> mcNoticeNode;
    RoutineHandle m_refresh, m_closing;
    bool m_hasAskedForNextDay = false, m_hasClaimedRest = false;
};
