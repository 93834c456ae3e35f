#pragma once
#include "ui/lists/ScrollerController.h"

class RewardEntry;
class Text;

// What some neighbouring ranks of a ranking earn.
struct RankRewards {
    int min = 0, max = 0;
    List<Ptr<RewardEntry>> rewards;
    std::string note = {}; // what they earn beside prizes; the row tells it when it is asked

    bool Holds(int rank) const { return min <= rank && rank <= max; }
};

// What the ranks of a ranking earn, range by range. It opens where the player stands.
//
//     prizes->Show({{1, 1, best}, {2, 10, good}}, player.rank); // a rank below 1: he has none
//
// Its template is `Prefabs/Campaign/RankRewards` for a row, in a list.
class RankRewardList : public Component {
    COMPONENT(RankRewardList, Component)
public:
    void Show(const List<RankRewards>& ranges, int ownRank);

    Ref<ScrollerController> scroller;
    Ref<SceneObject> emptyNote;
};

class RankRewardRow : public ScrollerTileCellView {
    COMPONENT(RankRewardRow, ScrollerTileCellView)
public:
    static constexpr int MAXIMUM_REWARDS_IN_1_ROW = 4; // more than one beyond these share a tile, which lists them
    void Show(const RankRewards& range, int ownRank);
    void OnClickNote();

    Ref<SceneObject> container, rewardTilePrefab, youObject, noteButton;
    Ref<Text> rankTxt;

private:
    std::string m_note;
};
