// What a card of the pull room has held.

#include "app/profile/inventory/InventoryTileScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/HoldFlag.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/pull/RevealRewardEntryController_r32.h"
#include "gacha/boxes/pull/SBGGachaCardController.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGPullRoomController.h"
#include "gacha/boxes/SBGStarRow.h"
#include "gacha/ShardSteps.h"
#include "items/RewardEntry.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/recruit/WrestlerRecruitSceneLoader.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/SkipAnimationManager.h"
#include "ui/tweens/UITweenController.h"

// Seconds
static constexpr float kTurn = 0.867f, kUnknown = 1.69f, kLook = 0.8f, kStamp = 2.1f, kDismiss = 1.69f;
static constexpr float SHARD_ANIM_TIME_WAIT = 3.9f, SHARD_ANIM_TEXT_TIME_WAIT = 2.3f, kShardStep = 0.1f;

template <class T>
static const T& AtMost(const List<T>& list, int place)
{
    return list[size_t(std::clamp(place, 0, list.Count() - 1))];
}

void SBGPullRoomController::OnClickCard(int cardIndex)
{
    if (_isRevealingCard || _isDrawingCard || IsPullEnd || _currentRewardIndex >= m_pull.Count()) return;
    _cachedCardIndex = cardIndex;
    m_course = StartRoutine(RevealCard(cardIndex));
}

Routine SBGPullRoomController::RevealCard(int slot)
{
    const int reward = _currentRewardIndex, itemIndex = m_pull.rewardsIndexes[size_t(reward)];
    const SBGWeightTableData& table = *SBGManager::Instance()->selectedWeightTable;
    const int tier = table.Has(itemIndex) ? table.Tier[size_t(itemIndex)] - 1 : 0;
    const Ref<SBGGachaCardController> card = cardsToSelect[size_t(slot)];
    {
        const HoldFlag revealing(_isRevealingCard);
        PlaySound(cardGetTapOnSFX);
        if (!cardGlowByTierSFX.empty()) PlaySound(AtMost(cardGlowByTierSFX, tier));
        const RewardItem& item = m_pull.rewardsItems[size_t(reward)];
        revealRewardEntryController_r32->PopulateR32(nullptr, item, item.MainRewardEntry->subQuantity);
        _currentRewardIndex = reward + 1;
        Write(multipullTrackingText, "x" + Grouped(m_pull.Count() - _currentRewardIndex));

        sbgPullAnimationController->SetInt("ChosenCard", slot);
        card->EnableEffect(tier);
        card->GetObject().SetAsLastSibling(); // above the others
        Switch(cardCollidersContainer, false);
        m_isUnknown = SBGManager::Instance()->IsHidden(itemIndex) && !cachedUnknownReward.Contains(itemIndex);
        co_await Seconds(kTurn);
        if (m_isUnknown) co_await ShowUnknownCard(itemIndex);
        card->EnableCardFaces(false);
        card->DisableEffect();
        EnableEffect(tier);
        if (const std::string* boost = m_pull.newPersonalBoostsOnPulling.Find(reward)) {
            Switch(revealRewardEntryController_r32, true);
            stars->Show(*item.MainRewardEntry->ItemRewarded);
            co_await ShowWonBoost(*boost);
        }
        co_await PostRevealCardBehavior(reward);
    }
    co_await OnClickConfirmRewardCard();
}

// Nobody had drawn it before: it is turned over with a show of its own, once.
Routine SBGPullRoomController::ShowUnknownCard(int itemIndex)
{
    cachedUnknownReward.Add(itemIndex);
    const HoldFlag closer(_executingUnknownCardAnim);
    for (const Ref<SceneObject>& part : {shadeOnTierEffects, unknownCard}) Switch(part, true);
    if (unknownCardAnimationController) unknownCardAnimationController->SetBool("Enable_VFX_UnknownCard", true);
    co_await Pause(kUnknown);
    if (unknownCardAnimationController) unknownCardAnimationController->SetBool("Enable_VFX_UnknownCard", false);
    Switch(unknownCard, false);
}

void SBGPullRoomController::EnableEffect(int tier)
{
    DisableEffects(/*keepsShade=*/true);
    Switch(shadeOnTierEffects, true);
    Switch(AtMost(tierEffects, tier), true);
    if (!cardRevealByTierSFX.empty()) PlaySound(AtMost(cardRevealByTierSFX, tier));
}

void SBGPullRoomController::DisableEffects(bool keepsShade)
{
    for (const Ref<SceneObject>& effect : tierEffects) Switch(effect, false);
    if (!keepsShade) Switch(shadeOnTierEffects, false);
}

void SBGPullRoomController::ResetRevealEntryController()
{
    rewardDismissTweenController->StopAndReset();
    revealRewardEntryController_r32->ResetState();
}

// ---- What it means for the player

Routine SBGPullRoomController::PostRevealCardBehavior(int reward)
{
    const Ptr<RewardEntry> entry = m_pull.rewardsEntries[size_t(reward)];
    const RevealRewardEntryMode mode = revealRewardEntryController_r32->RevealMode();
    if (entry->IsSSPoster() && entry->IsNewPoster() && mode == RevealRewardEntryMode::NEW_SINGLE_ONLY) co_await ShowRecruit(entry);

    ResetRevealEntryController();
    Switch(revealRewardEntryController_r32, true);
    stars->Show(*entry->ItemRewarded);
    co_await Pause(kLook);
    const bool isSecond = entry->IsSSPoster() && entry->ItemRewarded->PosterUsage == PosterUsageType::TP;
    if (isSecond || entry->IsShard()) {
        revealRewardEntryController_r32->Play(nullptr, 0, /*isForced=*/false, /*isSkipped=*/false);
        co_await Pause(kStamp);
    }
    const bool bringsShards =
        entry->IsShard() || (entry->IsSSPoster() && (isSecond || mode == RevealRewardEntryMode::DUPLICATED_SINGLE_ONLY));
    if (bringsShards) co_return co_await ShowShards(entry);
    DisableEffects(/*keepsShade=*/true);
    PlayTween(rewardDismissTweenController);
    stars->Hide();
    co_await Pause(kDismiss);
    Switch(shadeOnTierEffects, false);
    Switch(revealRewardEntryController_r32, false);
}

Routine SBGPullRoomController::ShowRecruit(Ptr<RewardEntry> entry)
{
    const auto isDone = std::make_shared<bool>(false);
    EnableCameraAndCanvas(false);
    WrestlerRecruitSceneLoader::Reveal(entry->ItemRewarded->Poster, /*isTriggerFromOpenGacha=*/true, [isDone] { *isDone = true; });
    co_await Until([isDone] { return *isDone; });
    EnableCameraAndCanvas(true);
}

static Ptr<SSGroupData> GroupOf(const RewardEntry& entry)
{
    if (entry.IsShard()) return ShardDataManager::GetSSGroupByShardId(entry.ItemRewarded->Shard->ID);
    const Ptr<WrestlerData> superstar = entry.GetRecruit();
    return superstar ? superstar->SSGroup() : nullptr;
}

// How far the superstar has come with them.
Routine SBGPullRoomController::ShowShards(Ptr<RewardEntry> entry)
{
    const Ptr<SSGroupData> group = GroupOf(*entry);
    if (!group) co_return;
    const Ptr<WrestlerItem> owned = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(group->ID);
    const bool canGrow = !owned || owned->CanFuseOrRecruitByShard();
    const int needed = canGrow ? ShardDataManager::GetAmountOfShardToFuseOrRecruit(*group) : 0;
    const int gained = entry->IsShard() ? entry->subQuantity : entry->Amount * entry->ItemRewarded->Poster->TrainingPoint();
    const int balance = std::max(entry->ItemRewarded->Balance, gained);
    shardSSPortrait->PopulateOpenGrabbag(*entry, owned, group);
    WriteShards(balance - gained, needed);
    ResetRevealEntryController();
    DisableEffects(/*keepsShade=*/false);
    stars->Hide();
    Switch(shardAnimationContainer, true);
    PlayShardExplosionSFX();

    const auto isSkipped = std::make_shared<bool>(false);
    SkipAnimationManager& taps = *SkipAnimationManager::Instance();
    taps.EnableSkipAnimation([isSkipped] { *isSkipped = true; });
    RoutineHandle counting;
    bool hasCounted = false;
    for (float passed = 0; passed < SHARD_ANIM_TIME_WAIT && !*isSkipped;) {
        passed += kShardStep;
        if (passed > SHARD_ANIM_TEXT_TIME_WAIT && !std::exchange(hasCounted, true)) {
            PlayShardFlyingSFX();
            counting = StartRoutine(CountShards(balance, gained, needed));
        }
        co_await Seconds(kShardStep);
    }
    counting.Stop();
    if (!*isSkipped) PlayShardImplosionSFX();
    taps.DisableSkipAnimation();
    ResetShardVFX();
}

Routine SBGPullRoomController::CountShards(int balance, int gained, int needed)
{
    for (const int shown : ShardSteps(balance, gained)) {
        co_await Seconds(0.04);
        WriteShards(shown, needed);
        PlaySound(shardCountingSFX);
        co_await Seconds(0.06);
    }
    PlaySound(shardCountingFinishSFX);
}

void SBGPullRoomController::WriteShards(int shards, int needed)
{
    Write(shardProgressText, Grouped(shards) + (needed > 0 ? "/" + Grouped(needed) : ""));
    shardProgressBar->SetValue(needed > 0 ? float(shards) / float(needed) : 0);
}

void SBGPullRoomController::ResetShardVFX() { Switch(shardAnimationContainer, false); }
