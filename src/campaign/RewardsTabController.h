#pragma once
#include "campaign/Chapter_R46.h"
#include "ui/lists/ScrollerController.h"

class RewardEntry;
class Text;

// What the ranks of a ranking earn, and where the player stands.
class RewardsTabController : public Component {
    COMPONENT(RewardsTabController, Component)
public:
    void Populate(const List<PVELeaderboardRewardItem>& rewards, int rank); // -1: the player has none

    Ref<ScrollerController> scroller;
    Ref<SceneObject> emptyNote;
};

class LeaderboardRewardRowR46 : public ScrollerTileCellView {
    COMPONENT(LeaderboardRewardRowR46, ScrollerTileCellView)
public:
    static constexpr int MAXIMUM_REWARDS_IN_1_ROW = 4; // more than one beyond these share a tile
    void Show(const PVELeaderboardRewardItem& range, int rank);

    Ref<SceneObject> container, rewardTilePrefab, youObject;
    Ref<Text> rankTxt;
};
