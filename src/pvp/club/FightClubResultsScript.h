#pragma once
#include "ui/stack/UIScreen.h"

class CardPrizePath;
class FightCard;
class FightCardLook;
class Text;
class UITweenController;

// What came of a run through a fight card, at its end or when the player gives up. The line-up is free once it is left.
//
//     "currentFightCard": Ptr<FightCard>; "isQuit": bool
class FightClubResultsScript : public UIScreen {
    COMPONENT(FightClubResultsScript, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override { OnClickContinue(); }
    void OnClickContinue();

private:
    void ShowLineUp();
    void EndRun();
    void OnRunEnded(bool isAnswered);
    void Exit();

    Ref<FightCardLook> look;
    Ref<CardPrizePath> path;
    Ref<UITweenController> headerTween; // when all is won
    Ref<Text> resultHeadlineText, pointsEarnedText, matchesWonText, hpLeftText, totalTalentText, increaseTalentText;
    Ref<SceneObject> lineUp, wrestlerPrefab;

    Ptr<FightCard> currentFightCard;
    bool isQuit = false, m_hasEnded = false, m_isLeaving = false;
};
