#pragma once
#include "ui/stack/UIScreen.h"

class CareerPvpController;
class CareerTheDailyController;
class CareerTheRoadController;
class CareerVipController;
class Animator;
class Button;
class QuestData;

// The ways through the campaign: the road with its next match, and what changes daily, is for VIPs, or is fought against players.
class CareerMenuController : public UIScreen {
    COMPONENT(CareerMenuController, UIScreen)
public:
    ENUM_IN_CLASS(CareerType, TheRoad = 1, Daily, Showdown, Vip)

    void Setup() override;
    void OnFocus() override;
    void OnEnabled() override;
    void OnClickChangeTour(); // to another book
    void OnClickBattleNow();  // to the next match of the road, on its map

    Ref<CareerTheRoadController> theRoadController;
    Ref<CareerTheDailyController> dailyController;
    Ref<CareerPvpController> pvpController;
    Ref<CareerVipController> vipController;
    Ref<Button> btnQuick;
    Ref<Animator> btnQuickAnimator;
    Ref<SceneObject> BookSelectBadgeIcon;
    Ptr<QuestData> quickQuest; // none before the beginning has a book, or when all is done

private:
    Routine WaitForTutorialBook();
    void Init();
    void ShowNextMatch();
    void OnLeague();
    void OnNewHour();
    void OnVersusData(bool, const Value&);
    void CheckBadgeStateForTheRoad();

    int m_league = 0, m_quickDifficulty = 0;
};
