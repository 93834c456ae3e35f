#include "superstars/shards/SuperStarShardFrameController.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/ClassTierInfoController.h"
#include "ui/TemplateParts.h"

DESCRIBE(SuperStarShardFrameController)
{
    FIELDS(ssImage, shardAmountText)
    OPTIONAL_FIELDS(tierPrefab, tierSpawnRoot, increaseVFX)
}

void SuperStarShardFrameController::OnCreated() { classTierInfo = ClassTierInfoController::Make(tierPrefab, tierSpawnRoot); }

void SuperStarShardFrameController::Popultate(const Ptr<WrestlerItem>& wrestler)
{
    const Ptr<SSGroupData> group = wrestler ? wrestler->Form->SSGroup() : nullptr;
    if (!group) return;
    if (const Ptr<ShardData> shard = ShardDataManager::GetShardData(group->ShardID()))
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(shard->PosterTexture, ssImage);
    if (classTierInfo) classTierInfo->SetClassTierDisplayInfo(group);
}
void SuperStarShardFrameController::SetShardText(const std::string& text) { Write(shardAmountText, text); }

// While a button is held, they rise in every frame.
void SuperStarShardFrameController::ActiveIncreaseVFX()
{
    static constexpr double kPause = 0.05;
    if (Clock::Real() - m_lastBurst < kPause) return;
    m_lastBurst = Clock::Real();
    Switch(increaseVFX, false);
    Switch(increaseVFX, true);
}
