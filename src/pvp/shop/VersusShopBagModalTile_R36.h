#pragma once
#include "engine/scene/Component.h"

class RewardEntry;
class RewardTileScript;

// One reward in a bag of the versus shop.
class VersusShopBagModalTile_R36 : public Component {
    COMPONENT(VersusShopBagModalTile_R36, Component)
public:
    void Populate(const Ptr<RewardEntry>& reward);

    Ref<RewardTileScript> rewardTile;
};
