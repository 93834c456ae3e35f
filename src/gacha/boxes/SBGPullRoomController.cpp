#include "gacha/boxes/SBGPullRoomController.h"

#include "app/profile/inventory/InventoryTileScript.h"
#include "app/startup/ICWaitIndicator.h"
#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/HoldFlag.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/pull/RevealRewardEntryController_r32.h"
#include "gacha/boxes/pull/SBGBoostInPullingEntry.h"
#include "gacha/boxes/pull/SBGGachaCardController.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGSegmentData.h"
#include "gacha/boxes/SBGStarRow.h"
#include "items/RewardEntry.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

static constexpr int kSlots = 6;
static constexpr float kUntilCardsLie = 3.5f, kBeforeNextChoice = 0.36f; // seconds
static constexpr double kLongestLoad = 10;
static constexpr float CAMERA_FOV = 28.7f, REWARD_2D_INIT_SCALE = 1.3f;

DESCRIBE(SBGPullRoomController)
{
    TEMPLATE("Prefabs/frontEnd_sbg_pull_room");
    FIELDS(sbgPullCamera, sbgPullMainCanvas, skipButton, cardCollidersContainer, sbgPullAnimationController)
    FIELD(cardColliders).Size(kSlots);
    FIELD(cardsToSelect).Size(kSlots);
    FIELD(tierEffects).Size(4);
    FIELDS(multipullTrackingContainer, multipullTrackingText, revealRewardEntryController_r32, stars, rewardDismissTweenController)
    FIELDS(shardAnimationContainer, shardSSPortrait, shardProgressText, shardProgressBar)
    FIELDS(boostUIContainer, boostIcon, boostName, boostDescription, getBoostTweenController)
    FIELDS(activeBoostsContainer, gridBoost, sbgBoostInPullingEntryPrefab, boostScrollView)
    OPTIONAL_FIELDS(sbgPullCameraMotionBlur, endGround, shadeOnTierEffects)
    OPTIONAL_FIELDS(unknownCardAnimationController, unknownCard)
    OPTIONAL_FIELDS(
        sequenceStartSFX, cardFlyingSFX, cardDrawingSFX, cardGetTapOnSFX, getBoostIconFlyInSFX, cardGlowByTierSFX, cardRevealByTierSFX)
    OPTIONAL_FIELDS(shardExplosionSFX, shardImplosionSFX, shardFlyingSFX, shardCountingSFX, shardCountingFinishSFX)
    BUTTONS(OnClickSkipAll, OnClickGoOn, OnClickContinueOnGetBoost)
    OPERATIONS(OnClickCard, EnableMotionBlur, UnlockSpecialBoostAnimLock, PlayShardExplosionSFX, PlayShardImplosionSFX, PlayShardFlyingSFX)
}

// ---- Coming and going

void SBGPullRoomController::Setup()
{
    PlaySound(sequenceStartSFX);
    PlaySound(cardFlyingSFX);
}

Routine SBGPullRoomController::PushRoutine(Ptr<ScreenInfo> info)
{
    const SBGManager& boxes = *SBGManager::Instance();
    m_pull = SBGPullResult(info ? info->TryGet<Value>("pullBoxSuccessDataResponses") : Value(), *boxes.selectedWeightTable);
    const Ptr<SBGSegmentData>& segment = boxes.selectedSBGEvent->segmentData;
    isLevelUp = segment && m_pull.HasPoints() &&
                segment->GetLevelData(m_pull.lastestPoint - m_pull.pointEarned).level < segment->GetLevelData(m_pull.lastestPoint).level;
    StartRoutine(IE_InitBoostTopBar());
    m_course = StartRoutine(PrepareDeck());
    co_await UIScreen::PushRoutine(info);
}

// However it is left, the box goes on.
Routine SBGPullRoomController::PopRoutine()
{
    if (const Ref<SBGManager>& boxes = SBGManager::Instance()) {
        boxes->isInPullRoom = boxes->isInPullSequence = false;
        if (!IsPullEnd) boxes->avoidUpdateWhenPulling = false;
    }
    co_await UIScreen::PopRoutine();
}

void SBGPullRoomController::Back()
{
    if (skipButton->IsActive()) OnClickSkipAll();
}

void SBGPullRoomController::EnableCameraAndCanvas(bool isEnable)
{
    sbgPullCamera->SetComponentEnabled(isEnable);
    Switch(sbgPullMainCanvas, isEnable);
}

// ---- The deck

Routine SBGPullRoomController::PrepareDeck()
{
    ActivePullRoomCards(false);
    Switch(cardCollidersContainer, false);
    Switch(skipButton, false);
    Switch(multipullTrackingContainer, m_pull.Count() > 1);
    Write(multipullTrackingText, "x" + Grouped(m_pull.Count()));
    _currentRewardIndex = 0;
    LoadRewardTextures();
    co_await Seconds(kUntilCardsLie);
    if (_loadedRewardTextureCount < m_pull.Count()) {
        const ICWaitIndicator::Hold ring;
        const double end = Clock::Real() + kLongestLoad;
        while (_loadedRewardTextureCount < m_pull.Count() && Clock::Real() < end) co_await Seconds(1);
    }
    TakeRewardTextures();
    if (m_pull.Count() == 0) co_return SBGPullEnd(); // nothing that this game knows
    SetRewardTexture(0);
    Switch(cardCollidersContainer, true);
    Switch(skipButton, m_pull.Count() > 1);
}

// All at once, so that no card waits for its picture later.
void SBGPullRoomController::LoadRewardTextures()
{
    for (const Ptr<RewardEntry>& entry : m_pull.rewardsEntries) {
        SceneObject& holder = SceneObject::MakeUI("Picture", &GetObject());
        const Ref<Image> image = &holder.AddComponent<Image>();
        holder.GetTransform().SetLocalScale({}); // out of sight
        tempObjects.Add(&holder);
        entry->ItemRewarded->LoadItemTextureToImage(
            image, Bind(this, [](SBGPullRoomController& self, const Ptr<Texture>&) { self._loadedRewardTextureCount++; }));
    }
}

void SBGPullRoomController::TakeRewardTextures()
{
    for (const Ref<SceneObject>& holder : std::exchange(tempObjects, {})) {
        rewardsTextures.Add(holder->GetComponent<Image>()->GetSprite());
        DestroySoon(*holder);
    }
}

void SBGPullRoomController::SetRewardTexture(int reward)
{
    if (reward >= rewardsTextures.Count()) return;
    for (const Ref<SBGGachaCardController>& card : cardsToSelect) card->SetPicture(rewardsTextures[size_t(reward)]);
}

void SBGPullRoomController::ActivePullRoomCards(bool shown)
{
    for (const Ref<SBGGachaCardController>& card : cardsToSelect) Switch(card, shown);
    if (shown) ControlFirstTimeDrawingCards();
}

void SBGPullRoomController::ShowSlot(int slot, bool shown)
{
    Switch(cardsToSelect[size_t(slot)], shown);
    Switch(cardColliders[size_t(slot)], shown);
}

// Never more cards than there were rewards in the box.
void SBGPullRoomController::ControlFirstTimeDrawingCards()
{
    constexpr int kFew = kSlots - 1;
    const int left = m_pull._rewardLeftInBoxAfterThisBulkPull, drawn = m_pull.Count();
    int shown = kSlots;
    if (left > 0 && drawn == 1 && left + 1 <= kFew) shown = left + 1;
    if (left == 0 && drawn <= kFew) shown = drawn;
    for (int slot = 0; slot < kSlots; slot++) ShowSlot(slot, slot < shown);
}

Routine SBGPullRoomController::OnClickConfirmRewardCard()
{
    if (_currentRewardIndex >= m_pull.Count()) co_return SBGPullEnd();
    const HoldFlag drawing(_isDrawingCard);
    const int slot = std::exchange(_cachedCardIndex, -1);
    stars->Hide();
    SetRewardTexture(_currentRewardIndex);
    sbgPullAnimationController->SetInt("ChosenCard", -1);
    if (m_pull._rewardLeftInBoxAfterThisBulkPull == 0 && m_pull.Count() - _currentRewardIndex < kSlots) {
        ShowSlot(slot, false);
    } else {
        cardsToSelect[size_t(slot)]->EnableCardBack();
        sbgPullAnimationController->SetInt("DrawCard", slot);
        co_await Seconds(sbgPullAnimationController->GetClipLength("Draw" + std::to_string(slot)));
        sbgPullAnimationController->SetInt("DrawCard", -1);
    }
    co_await Seconds(kBeforeNextChoice);
    Switch(cardCollidersContainer, true);
}

Routine SBGPullRoomController::Pause(double seconds)
{
    m_isTapped = false;
    const double end = Clock::Game() + seconds;
    co_await Until([this, end] { return m_isTapped || Clock::Game() >= end; });
}

// ---- While an unknown reward is turned over, the view comes closer, and the reward stays as large as it is.
void SBGPullRoomController::OnFrame()
{
    if (!_executingUnknownCardAnim) return;
    const float scale = CAMERA_FOV / std::max(sbgPullCamera->GetFieldOfView(), 1.0f) * REWARD_2D_INIT_SCALE;
    revealRewardEntryController_r32->GetTransform().SetLocalScale({scale, scale, scale});
}

// ---- For the room's animation

void SBGPullRoomController::ShowChosenFaces()
{
    ResetRevealEntryController();
    if (_cachedCardIndex >= 0 && !m_isUnknown) cardsToSelect[size_t(_cachedCardIndex)]->ShowFront();
}

void SBGPullRoomController::EnableMotionBlur(bool shown) { Switch(sbgPullCameraMotionBlur, shown); }
void SBGPullRoomController::PlayShardExplosionSFX() { PlaySound(shardExplosionSFX); }
void SBGPullRoomController::PlayShardImplosionSFX() { PlaySound(shardImplosionSFX); }
void SBGPullRoomController::PlayShardFlyingSFX() { PlaySound(shardFlyingSFX); }
void SBGPullRoomController::PlayCardDrawingSound() { PlaySound(cardDrawingSFX); }
