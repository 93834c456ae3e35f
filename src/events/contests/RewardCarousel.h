#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class RewardEntry;
class RewardTileScript;
class UITweenController;

// Shows several rewards in one tile, one after the other.
class RewardCarousel : public Component {
    COMPONENT(RewardCarousel, Component)
public:
    void Show(const List<Ptr<RewardEntry>>& rewards); // from the first; none hide the tile

    void OnFrame() override;

    Ref<RewardTileScript> rewardTile;
    Ref<UITweenController> iconHidePrizeTween, iconShowPrizeTween; // one goes, the next one comes
    float thresh = 3;                                              // s for each
    float rewardScale = 1;

private:
    void Populate();

    List<Ptr<RewardEntry>> listReward;
    size_t rbeRewardIndex = 0;
    float counter = 0;
};
