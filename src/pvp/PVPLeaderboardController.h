#pragma once
#include "ui/stack/UIScreen.h"

class LKLeaderboard;
class RankingList;
class UITabManager;
class UITweenController;

// Who leads in the showdown on screen: of all players, and of the player's faction. Each board is asked for once.
class PVPLeaderboardController : public UIScreen {
    COMPONENT(PVPLeaderboardController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostPush() override;
    void OnEnabled() override;

    void OnClickGlobal();
    void OnClickFaction();
    void MoveScrollToPlayer();       // where the list has him
    void MoveScrollTo(float target); // gently, until the player takes the list himself

    // Parts of the template
    Ref<RankingList> ranking;
    Ref<UITabManager> dynamicButton;             // the two boards
    Ref<UITweenController> HideBoard, ShowBoard; // around a change of tab
    float scrollMoveSpeed = 650;                 // per second; 0: at once

private:
    void OnProcessLeaderboard(const Ptr<LKLeaderboard>& board);
    void Show(const Ptr<LKLeaderboard>& board);
    void Populate();
    void PromptFaction();
    Routine Scroll(float from, float to);

    RoutineHandle mMoveScrollToRout;
    Ptr<LKLeaderboard> mLeaderboard, globalLeaderboardData, factionLeaderboardData;
};
