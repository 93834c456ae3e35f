#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class FightCard;
class FightCardRewardsData;
class FightClubRewardsTileScript;
class ScrollView;

// The way through a fight card: a node for each match, the first at the foot and the last on top, with the prizes of one tier.
class CardPrizePath : public Component {
    COMPONENT(CardPrizePath, Component)
public:
    // `isPlayers`: the tier is that of the line-up, so its nodes tell how far that has come.
    void Show(const FightCard& card, const Ptr<FightCardRewardsData>& tier, bool isPlayers);
    void LightUp(bool oneByOne);
    void ScrollTo(int match); // from 0

private:
    Routine LightOneByOne();
    Routine Glide(float from, float to, float seconds);
    float PositionOf(int match) const;

    Ref<ScrollView> prizesScroller; // 0: at the foot
    Ref<SceneObject> rewardTileRoot, rewardTilePrefab;
    List<Ref<FightClubRewardsTileScript>> mTiles; // by match
    int m_reached = 0;                            // nodes that have something to tell
    RoutineHandle m_motion;
};
