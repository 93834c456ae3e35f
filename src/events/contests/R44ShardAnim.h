#pragma once
#include "engine/core/Value.h"
#include "ui/stack/UIScreen.h"

class Image;
class Slider;
class Text;

// Gives the player the free superstar of a contest: as a recruit, who enters the ring first, as a poster, or as shards.
class R44ShardAnim : public UIScreen {
    COMPONENT(R44ShardAnim, UIScreen)
public:
    static void ShowClaimFreeSS(int claimType, const Value& rewardData);
    void OnClickView(); // to the superstar in the roster

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostPush() override;

    Ref<SceneObject> PosterSpawnPoint, shardGroup, viewButton, errorGroup;
    Ref<Text> superstarName, shardAmount, shardCount;
    Ref<Slider> shardProgressBar;
    Ref<SceneObject> shardTemplate, flyingShards;
    Ref<Image> imgCurrency; // the points that he brings in the contest

private:
    void ShowShards(std::string_view shardID, const Value& rewardData);
    void ShowCount(int owned);
    Routine FlyShards();

    std::string m_groupID;                             // of the superstar
    int m_ownedBefore = 0, m_amount = 0, m_needed = 0; // shards; none are needed where they lead nowhere
};
