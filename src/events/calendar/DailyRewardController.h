#pragma once
#include "core/ControllerLoader.h"
#include "ui/stack/UIScreen.h"

class DailyRewardData;
class GameNoticeNode;

// The older calendar of logins: today's reward, and those of the next seven days. Parameters: "reward" (a DailyRewardData) and
// "notice"; without them, where the player stands. Its loader shows it where there is no stack of screens.
class DailyRewardController : public UIScreen {
    COMPONENT(DailyRewardController, UIScreen)
public:
    void ShowReward(int day, Callback<> done); // by its loader
    void OnClickClaim();

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override { OnClickClaim(); }

    Ref<SceneObject> mTileNodeRoot, dayTile;

private:
    void PopulatePanel(int day);

    Ptr<GameNoticeNode> mNoticeNode;
    Callback<> mCallback;
    bool mIsClaiming = false;
};

CONTROLLER_LOADER(DailyRewardControllerLoader, DailyRewardController, "Prefabs/frontEnd_daily_reward")
