#pragma once
#include "engine/core/Callback.h"
#include "events/missions/MissionRewardTile.h"

class RewardEntry;

// Of a poster, or of shards.
class PosterTileDailyMissionScript : public MissionRewardTile {
    COMPONENT(PosterTileDailyMissionScript, MissionRewardTile)
public:
    void Populate(const Ptr<RewardEntry>& reward);
    void PopulateShard(const Ptr<RewardEntry>& reward);
    void OnClickPoster();
    void OnClickPosterDefault(Ref<PosterTileDailyMissionScript> tile);
    void OnClickShardDefault(Ref<PosterTileDailyMissionScript> tile);

    Ref<SceneObject> shardFrame;
    Callback<Ref<PosterTileDailyMissionScript>> OnClickCallback;

private:
    void Show(const Ptr<RewardEntry>& reward, const std::string& picture);

    Ptr<RewardEntry> mReward;
};
