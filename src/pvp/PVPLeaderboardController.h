#pragma once
#include "ui/stack/UIScreen.h"

class LKLeaderboard;
class RankingList;

// Who leads in the showdown on screen: of all players, and of the player's faction. Each board is asked for once.
class PVPLeaderboardController : public UIScreen {
    COMPONENT(PVPLeaderboardController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostPush() override;
    void OnEnabled() override;
    void OnDisabled() override;

    void OnClickGlobal();
    void OnClickFaction();
    void MoveScrollToPlayer(); // where the list has him

    // Parts of the template
    Ref<RankingList> ranking;

private:
    void OnProcessLeaderboard(const Ptr<LKLeaderboard>& board);
    void Show(const Ptr<LKLeaderboard>& board);
    void PromptFaction();

    Ptr<LKLeaderboard> mLeaderboard, globalLeaderboardData, factionLeaderboardData;
};
