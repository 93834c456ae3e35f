#pragma once
#include "core/ControllerLoader.h"
#include "ui/lists/ScrollerController.h"
#include "ui/stack/UIScreen.h"

class Image;
class PVPLeaguesInfoTileScript_R36;
class RankingList;
class Text;
class UITweenController;
class VersusLeagueData;

class VersusLeaderboardTileCell : public ScrollerTileCellView {
    COMPONENT(VersusLeaderboardTileCell, ScrollerTileCellView)
public:
    void Populate(const Ptr<VersusLeagueData>& league);

    Ref<PVPLeaguesInfoTileScript_R36> tile;
    List<Ref<Image>> prizeIcons; // of the week
    List<Ref<Text>> prizeAmounts;
};

// The ladder of leagues of the showdown on screen, from the highest down. It opens with the player's own in view.
class PVPLeaderboardRewardController : public UIScreen {
    COMPONENT(PVPLeaderboardRewardController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Populate();
    bool StartCenteringCell(std::string_view leagueId); // false when it is not in the list

    Ref<RankingList> leagues;

private:
    List<Ptr<VersusLeagueData>> m_ladder;
};

// Holds the same list for a panel outside the stack of screens.
class PVPLeaderboardRewardPanelLoader : public ControllerLoader<PVPLeaderboardRewardPanelLoader, PVPLeaderboardRewardController> {
    COMPONENT(PVPLeaderboardRewardPanelLoader, Singleton<PVPLeaderboardRewardPanelLoader>)
public:
    PVPLeaderboardRewardPanelLoader() : ControllerLoader("Prefabs/frontEnd_pvp_leaderboard_rewards") {}
    void MenuHideFunc(); // the list goes once it is out of sight

    Ref<UITweenController> mHideTween;

private:
    Routine WaitForHideTweenCo();
};
