#include "events/contests/R44ShardAnim.h"

#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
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
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

#include <cmath>
#include <numbers>

static constexpr const char* kScreen = "frontEnd_r44_shard_anim";
static constexpr int kAsRecruit = 1, kAsShards = 3; // 2: as a poster

DESCRIBE(R44ShardAnim)
{
    TEMPLATE("Prefabs/frontEnd_r44_shard_anim");
    FIELDS(PosterSpawnPoint, shardGroup, viewButton, errorGroup, superstarName, shardAmount, shardCount, shardProgressBar)
    OPTIONAL_FIELDS(shardTemplate, flyingShards, imgCurrency)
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
    m_amount = 0;
    Empty(flyingShards);
    Switch(errorGroup, !isKnown);
    Switch(viewButton, isKnown);
    Switch(PosterSpawnPoint, isKnown);
    Switch(shardGroup, isKnown && claimType == kAsShards);
    Switch(imgCurrency, isKnown);
    Write(superstarName, isKnown ? ZQXLocalization::Get(superstar->Name()) : "");
    if (isKnown) {
        m_groupID = superstar->GroupID();
        RBEManager::Instance()->rbeClaimFreeSS->LoadRBECurrencyID(imgCurrency);
        ItemManager::Instance()->PopulateItemPanel(PosterSpawnPoint,
            New<RewardEntry>(RBEManager::Instance()->rbeClaimFreeSS->FreeCSSPosterID, 1, 0), {.posterMode = PosterTileMode::DisplayOnly});
        if (claimType == kAsShards && superstar->SSGroup()) ShowShards(superstar->SSGroup()->ShardID(), info->TryGet<Value>("rewardData"));
    }
    return UIScreen::PushRoutine(std::move(info));
}

void R44ShardAnim::PostPush()
{
    UIScreen::PostPush();
    if (m_amount > 0) StartRoutine(FlyShards());
}

// How many there were before, of those that are needed, and how many have come.
void R44ShardAnim::ShowShards(std::string_view shardID, const Value& rewardData)
{
    const bool isTold = rewardData.IsMap() && rewardData.Contains("balance");
    m_amount = isTold ? TFUtils::LoadInt(rewardData, "converted_to_amount", TFUtils::LoadInt(rewardData, "amount", 0)) : 0;
    m_ownedBefore = isTold ? TFUtils::LoadInt(rewardData, "balance", 0) - m_amount : ShardDataManager::GetShardAmount(shardID);
    const int needed = ShardDataManager::GetAmountOfShardToFuseOrRecruit(shardID);
    const Ptr<WrestlerItem> owned = ShardDataManager::GetWrestlerItemByShardID(shardID);
    const bool canUse = !owned || owned->CanFuseOrRecruitByShard();
    m_needed = canUse ? std::max(needed, 0) : 0;
    Switch(shardProgressBar, canUse);
    Write(shardAmount, "+" + Grouped(m_amount));
    ShowCount(m_ownedBefore);
}

void R44ShardAnim::ShowCount(int owned)
{
    Write(shardCount, m_needed > 0 ? Grouped(owned) + "/" + Grouped(m_needed) : "+" + Grouped(m_ownedBefore));
    shardProgressBar->SetNormalizedValue(m_needed > 0 ? float(owned) / float(m_needed) : 1);
}

// The poster bursts into shards, which fly into the bar.
Routine R44ShardAnim::FlyShards()
{
    constexpr int kShards = 9;
    constexpr float kPause = 0.25f, kBurst = 0.3f, kBetween = 0.05f, kFlight = 0.35f, kCounting = 0.6f, kWidth = 170, kHeight = 110;
    if (shardTemplate && flyingShards) {
        co_await RealSeconds(kPause);
        PlaySound("Sounds/Pop");
        const bool hasBar = shardProgressBar->GetObject().IsActive();
        const Vector3 bar = (hasBar ? shardProgressBar->GetTransform() : shardAmount->GetTransform()).GetPosition();
        for (int i = 0; i < kShards; ++i) {
            const Ref<SceneObject> shard = Instantiate(shardTemplate, flyingShards);
            shard->SetActive(true);
            const float angle = float(i) * 2 * std::numbers::pi_v<float> / kShards, delay = kBurst + float(i) * kBetween;
            Tween::AnchoredPosition(shard, {std::cos(angle) * kWidth, std::sin(angle) * kHeight}, kBurst);
            Tween::Position(shard, bar, kFlight).With(Ease::CubicIn).After(delay).OnEnd([shard] { DestroySoon(shard); });
        }
        co_await RealSeconds(kBurst + kFlight);
    }
    PlaySound("Sounds/Count");
    const Callback<float> count = Bind(this, [](R44ShardAnim& self, float owned) { self.ShowCount(ToInt(owned)); });
    co_await Tween::Number(float(m_ownedBefore), float(m_ownedBefore + m_amount), kCounting, count);
}

void R44ShardAnim::OnClickView()
{
    if (m_groupID.empty()) return;
    Back();
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.roster/" + m_groupID);
}
