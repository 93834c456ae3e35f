#pragma once
#include "ui/lists/ScrollerController.h"
#include "ui/stack/UIScreen.h"

class PVPLeaguesInfoTileScript_R36;
class RankingList;
class VersusLeagueData;

class VersusLeaderboardTileCell : public ScrollerTileCellView {
    COMPONENT(VersusLeaderboardTileCell, ScrollerTileCellView)
public:
    void Populate(const Ptr<VersusLeagueData>& league);

    Ref<PVPLeaguesInfoTileScript_R36> tile;
};

// The ladder of leagues of the showdown on screen, from the highest down. It opens with the player's own in view.
class PVPLeaderboardRewardController : public UIScreen {
    COMPONENT(PVPLeaderboardRewardController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    Ref<RankingList> leagues;
};
