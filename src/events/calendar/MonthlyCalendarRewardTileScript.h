#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "events/calendar/MonthlyCalendarInfo.h"

class AudioClip;
class Button;
class Image;
class MonthlyCalendarController;
class MonthlyCalendarNoticeNode;
class Sprite;
class Text;
class UITweenController;

// A day of the calendar. Today's is claimed by a tap; later, and on the next day's, a tap tells what comes tomorrow.
class MonthlyCalendarRewardTileScript : public Component {
    COMPONENT(MonthlyCalendarRewardTileScript, Component)
public:
    void Populate(int index, const MonthlyCalendarRewardInfo& day, const Ref<MonthlyCalendarController>& screen,
        const Ptr<MonthlyCalendarNoticeNode>& notice);
    void OnclickClaim();
    void ShowNextRewardDialog();
    void PlayNextDayEffect();

    MonthlyCalendarRewardState RewardState() const { return monthlyCalendarData.rewardState; }

private:
    void ShowState();
    void ShowTime();
    void OnClaimed(bool isGranted);

    Ref<SceneObject> rewardSpawnPoint, uiMissed, uiClaimed, uiClaimable, uiClock, glowFrameGO;
    Ref<Text> dayVal, timeVal;
    Ref<Image> rewardBG;
    Ptr<Sprite> featuredBGSprite, normalBGSprite, claimedBGSprite;
    Ref<Button> btnClaimReward;
    Ref<UITweenController> claimTween, nextDayEffectTween;
    Ptr<AudioClip> claimSound;

    MonthlyCalendarRewardInfo monthlyCalendarData;
    int dayIndex = 0; // counted from 1
    Ref<MonthlyCalendarController> mcController;
    Ptr<MonthlyCalendarNoticeNode> mcNoticeNode;
    RoutineHandle m_countdown;
};
