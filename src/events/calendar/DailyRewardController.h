#pragma once
#include "ui/stack/UIScreen.h"

class DailyRewardData;
class GameNoticeNode;

// The older calendar of logins: today's reward, and those of the next seven days.
// Parameters: "reward" (a DailyRewardData) and "notice"; without them, where the player stands.
class DailyRewardController : public UIScreen {
    COMPONENT(DailyRewardController, UIScreen)
public:
    void OnClickClaim();

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override { OnClickClaim(); }

    Ref<SceneObject> mTileNodeRoot, dayTile;

private:
    void PopulatePanel(int day);

    Ptr<GameNoticeNode> mNoticeNode;
    bool mIsClaiming = false;
};
