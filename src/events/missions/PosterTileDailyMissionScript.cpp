#include "events/missions/PosterTileDailyMissionScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/inventory/InventoryPosterData.h"
#include "engine/ui/Image.h"
#include "items/RewardEntry.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/ShardData.h"
#include "ui/TemplateParts.h"

DESCRIBE(PosterTileDailyMissionScript)
{
    TEMPLATE("Prefabs/frontEnd_poster_tile_daily_mission");
    FIELDS(shardFrame)
    BUTTONS(OnClickPoster)
}

void PosterTileDailyMissionScript::Show(const Ptr<RewardEntry>& reward, const std::string& picture)
{
    mReward = reward;
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(picture, Icon);
    ShowAmount(reward->Amount);
}

void PosterTileDailyMissionScript::Populate(const Ptr<RewardEntry>& reward)
{
    Show(reward, reward->ItemRewarded->Poster->PosterTexture());
    Switch(shardFrame, false);
    OnClickCallback = Bind(this, &PosterTileDailyMissionScript::OnClickPosterDefault);
}
void PosterTileDailyMissionScript::PopulateShard(const Ptr<RewardEntry>& reward)
{
    Show(reward, reward->ItemRewarded->Shard->PosterTexture);
    Switch(shardFrame, true);
    OnClickCallback = Bind(this, &PosterTileDailyMissionScript::OnClickShardDefault);
}

void PosterTileDailyMissionScript::OnClickPoster()
{
    if (OnClickCallback) OnClickCallback(this);
}
void PosterTileDailyMissionScript::OnClickPosterDefault(Ref<PosterTileDailyMissionScript>)
{
    const Ptr<InventoryPosterData> shown = New<InventoryPosterData>();
    shown->poster = mReward->ItemRewarded->Poster;
    shown->tp = shown->poster->TrainingPoint();
    InventoryModalsScript::ShowPoster(shown, {.noButtons = true}, amount);
}
void PosterTileDailyMissionScript::OnClickShardDefault(Ref<PosterTileDailyMissionScript>) { ShardDataManager::OnClickShard(*mReward); }
