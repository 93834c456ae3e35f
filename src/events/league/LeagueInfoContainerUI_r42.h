#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class LeagueFeatureTile_r42;
class PlayerLeagueData;

// What a league opens and what it gives to those who reach it.
class LeagueInfoContainerUI_r42 : public Component {
    COMPONENT(LeagueInfoContainerUI_r42, Component)
public:
    void Populate(const Ptr<PlayerLeagueData>& league);

private:
    Ref<LeagueFeatureTile_r42> featureUnlockItemPrefabs;
    Ref<SceneObject> featureUnlockContainer, textNoFeatureUnlock, rewardContainer;
    Ref<SceneObject> rewardTile;                  // with a RewardTileScript below
    List<Ref<LeagueFeatureTile_r42>> listFeature; // used again, as are the rewards
    List<Ref<SceneObject>> listReward;
};
