#include "events/contests/R44ShardAnim.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "social/DeepLinkManager.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/recruit/WrestlerRecruitSceneLoader.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

static constexpr const char* kScreen = "frontEnd_r44_shard_anim";
static constexpr int kAsRecruit = 1, kAsShards = 3; // 2: as a poster

DESCRIBE(R44ShardAnim)
{
    TEMPLATE("Prefabs/frontEnd_r44_shard_anim");
    FIELDS(PosterSpawnPoint, shardGroup, viewButton, errorGroup, superstarName, shardAmount, shardCount, shardProgressBar)
    BUTTONS(OnClickView)
}

static Ptr<PosterData> PosterOfClaim()
{
    const Ptr<RBEEventData> event = RBEManager::Instance()->rbeClaimFreeSS;
    return event && !event->FreeCSSPosterID.empty() ? PosterDataManager::Instance().GetData(event->FreeCSSPosterID) : nullptr;
}

void R44ShardAnim::ShowClaimFreeSS(int claimType, const Value& rewardData)
{
    const auto show = [claimType, rewardData] {
        if (!UIManager::HasInstance()) return; // the game begins anew
        UIManager::Instance()->QueuePush(
            kScreen, New<ScreenInfo>(ScreenInfo{{"claimType", claimType}, {"rewardData", rewardData}}), /*showOnTop*/ true);
    };
    const Ptr<PosterData> poster = PosterOfClaim();
    if (claimType == kAsRecruit && poster) WrestlerRecruitSceneLoader::Reveal(poster, /*isTriggerFromOpenGacha*/ false, show);
    else show();
}

Routine R44ShardAnim::PushRoutine(Ptr<ScreenInfo> info)
{
    const int claimType = info->TryGet<int>("claimType");
    const Ptr<PosterData> poster = PosterOfClaim();
    const Ptr<WrestlerData> superstar = poster ? poster->WrestlerToRecruit() : nullptr;
    const bool isKnown = superstar && claimType >= kAsRecruit && claimType <= kAsShards;
    Switch(errorGroup, !isKnown);
    Switch(viewButton, isKnown);
    Switch(PosterSpawnPoint, isKnown);
    Switch(shardGroup, isKnown && claimType == kAsShards);
    Write(superstarName, isKnown ? ZQXLocalization::Get(superstar->Name()) : "");
    if (isKnown) {
        m_groupID = superstar->GroupID();
        ItemManager::Instance()->PopulateItemPanel(PosterSpawnPoint,
            New<RewardEntry>(RBEManager::Instance()->rbeClaimFreeSS->FreeCSSPosterID, 1, 0), {.posterMode = PosterTileMode::DisplayOnly});
        if (claimType == kAsShards && superstar->SSGroup()) ShowShards(superstar->SSGroup()->ShardID(), info->TryGet<Value>("rewardData"));
    }
    return UIScreen::PushRoutine(std::move(info));
}

// How many there were before, of those that are needed, and how many have come.
void R44ShardAnim::ShowShards(std::string_view shardID, const Value& rewardData)
{
    const bool isTold = rewardData.IsMap() && rewardData.Contains("balance");
    const int amount = isTold ? TFUtils::LoadInt(rewardData, "converted_to_amount", TFUtils::LoadInt(rewardData, "amount", 0)) : 0;
    const int before = isTold ? TFUtils::LoadInt(rewardData, "balance", 0) - amount : ShardDataManager::GetShardAmount(shardID);
    const int needed = ShardDataManager::GetAmountOfShardToFuseOrRecruit(shardID);
    const Ptr<WrestlerItem> owned = ShardDataManager::GetWrestlerItemByShardID(shardID);
    const bool hasGoal = needed > 0 && (!owned || owned->CanFuseOrRecruitByShard());
    Write(shardAmount, "+" + std::to_string(amount));
    Write(shardCount, hasGoal ? std::to_string(before) + "/" + std::to_string(needed) : "+" + std::to_string(before));
    shardProgressBar->SetNormalizedValue(hasGoal ? float(before) / float(needed) : 1);
}

void R44ShardAnim::OnClickView()
{
    if (m_groupID.empty()) return;
    Back();
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.roster/" + m_groupID);
}
