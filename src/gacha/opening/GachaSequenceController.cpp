#include "gacha/opening/GachaSequenceController.h"

#include "app/home/ScreenQueries.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/RectTransformExtensions.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "gacha/GachaEventData.h"
#include "gacha/GachaManager.h"
#include "gacha/IListExtensions.h"
#include "gacha/loot/GachaDetailController_r7.h"
#include "gacha/loot/GachaMainController_r7.h"
#include "gacha/opening/CardPackController.h"
#include "gacha/opening/FullscreenBlocker.h"
#include "gacha/opening/GachaSequenceLoader.h"
#include "gacha/opening/GachaTray.h"
#include "gacha/opening/OpenMultipleGachaController.h"
#include "gacha/opening/RevealRewardEntryController.h"
#include "gacha/opening/TopScrollBarController.h"
#include "gacha/ShardSteps.h"
#include "items/RewardEntry.h"
#include "superstars/recruit/MusicDucking.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/PlaySound.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/SkipAnimationManager.h"

static constexpr float kMusicFade = 2; // seconds
static constexpr int kOrderOfBlocker = 780;
static constexpr float kPitchOfOne = 5.9f, kPitchOfMany = 11.693f, kPitchOfBackstage = 15.4f;

DESCRIBE(GachaSequenceController)
{
    FIELDS(RayCastTargetCam, GachaRoom)
    OPTIONAL_FIELDS(Tray, GachaRoomMesh, GachaBoxSpawnPoint)
    FIELDS(shardAnimationContainer, shardAnimationGroup, animProgress, shardProgressText, shardProgressBar)
    OPTIONAL_FIELDS(shardPicture, GachaTapSound, GachaEntrySound)
    BUTTONS(OnTapBox)
}

Ref<GachaSequenceController> GachaSequenceController::Instance()
{
    const Ref<GachaSequenceLoader>& loader = GachaSequenceLoader::Instance();
    return loader ? loader->Controller() : nullptr;
}

static void SetMode(GachaModeEnum mode)
{
    if (const Ref<GachaSequenceLoader>& loader = GachaSequenceLoader::Instance()) loader->GachaMode = mode;
}

static void SetBlocked(bool blocked)
{
    if (const Ref<FullscreenBlocker> blocker = FullscreenBlocker::Instance()) blocker->SetActive(blocked);
}

// ---- In

bool GachaSequenceController::IsSequenceActive() const { return RayCastTargetCam && RayCastTargetCam->IsComponentEnabled(); }

void GachaSequenceController::Uncover()
{
    for (const Ref<Canvas>& canvas : std::exchange(m_covered, {}))
        if (canvas) canvas->SetComponentEnabled(true);
}

// What it covers is not drawn meanwhile.
void GachaSequenceController::ShowRoom(bool shown)
{
    Uncover();
    if (shown)
        for (const Ref<Canvas>& canvas : FindEvery<Canvas>())
            if (canvas->IsRootCanvas() && canvas->GetSortingOrder() < kOrderOfBlocker && canvas->IsComponentEnabled())
                m_covered.Add(canvas);
    for (const Ref<Canvas>& canvas : m_covered) canvas->SetComponentEnabled(false);
    RayCastTargetCam->SetComponentEnabled(shown);
    Switch(GachaRoom, shown);
    if (const Ref<ToastController>& toasts = ToastController::Instance()) toasts->block = shown;
}

static void Turn(Camera& camera, float pitch) { camera.GetTransform().SetLocalEulerAngles({pitch, 180, 0}); }

void GachaSequenceController::Show(
    const List<Ptr<RewardEntry>>& entries, int64_t, const Ptr<GachaEventStatus>& event, const Ptr<ButtonSet>& button)
{
    if (entries.empty()) return;
    const InputLock::Hold lock;
    if (button) mCurrentButtonSet = button;
    mRewardEntries = entries;
    if (!std::exchange(m_isListening, true)) BackButtonManager::Swallow(Bind(this, &GachaSequenceController::SwallowBackKey));
    SetMode(GachaModeEnum::Gacha);
    IsMultipleGacha = entries.size() > 1;
    mGachaEvent = event;
    if (Tray) Tray->Begin(entries);
    ShowRoom(true);
    mRewardItems.clear();
    ActiveGachaPanels(false);

    const Ptr<GachaEventData> gacha = event ? event->Event : nullptr;
    possibleRewards = gacha ? gacha->GetPossibleRewards(gacha->leagueLevel()) : List<Ptr<RewardEntry>>();
    if (possibleRewards.empty()) possibleRewards = entries; // the band needs something to show
    RectTransformExtensions::Shuffle(possibleRewards);
    if (const Ref<TopScrollBarController>& band = TopScrollBarController::Instance()) {
        band->ResetShaderAlpha();
        band->isLoadDone = false;
        band->Populate(possibleRewards);
    }
    SetBlocked(true);
    PlaySound(GachaEntrySound);
    MusicDucking::Lower(kMusicFade);
    m_isBoxTapped = false;

    Turn(*RayCastTargetCam, IsMultipleGacha ? kPitchOfMany : kPitchOfOne);
    if (!IsMultipleGacha) OpenSinglePull(entries[0]);
    else if (const Ref<OpenMultipleGachaController>& opening = OpenMultipleGachaController::Instance())
        opening->Populate(event, entries, OpenGachaMode::X10_AND_MORE);
}

void GachaSequenceController::OpenSinglePull(const Ptr<RewardEntry>& entry)
{
    const Ref<OpenSingleGachaController>& opening = OpenSingleGachaController::Instance();
    if (!opening) return;
    RewardItem reward{entry, PlayerInfoScriptExtension::HasRewardEntry(*entry)};
    reward.CanShowRecruitSuperStarAnimation = !reward.IsDuplicatedMainRewardEntry && entry->IsNewPoster() && entry->IsSSPoster();
    const InventoryItemType type = entry->GetItemType();
    if (type != InventoryItemType::Poster && type != InventoryItemType::Skin) reward.IsDuplicatedMainRewardEntry = false;
    opening->Populate(possibleRewards, reward, nullptr, {}, OpenGachaMode::X1);
    opening->Delegate = this;
}

// ---- Out

// Whichever way it is left.
void GachaSequenceController::LeaveRoom()
{
    ReadingPause::BeginAtFinger(); // the next draw lies where "Skip" was
    ShowRoom(false);
    SetBlocked(false);
    MusicDucking::Restore(kMusicFade);
    if (std::exchange(m_isListening, false)) BackButtonManager::StopListening(Bind(this, &GachaSequenceController::SwallowBackKey));
    ActiveGachaPanels(true);
    if (const Ref<TopScrollBarController>& band = TopScrollBarController::Instance()) {
        band->StopLoopSound();
        band->HideScrollBar();
    }
}

void GachaSequenceController::BackToLoot()
{
    LeaveRoom();
    SetMode(GachaModeEnum::None);
}

void GachaSequenceController::ShowGachaResultScreen()
{
    ScreenInfo info{{"rewards", GetSortedList(mRewardEntries)}, {"rewardItems", IListExtensions::GetSortedListRewardItems(mRewardItems)},
        {"GachaPackInfo", mCurrentButtonSet}};
    UIManager::Instance()->QueuePush("frontEnd_gacha_result_r54", New<ScreenInfo>(std::move(info)));
    StartGachaEndSequence();
}

void GachaSequenceController::ShowGachaBonusItemsScreen(const List<Ptr<RewardEntry>>& bonusItems)
{
    UIManager::Instance()->QueuePush("frontEnd_gacha_bonus_items", New<ScreenInfo>(ScreenInfo{{"rewards", bonusItems}}));
    StartGachaEndSequence();
}

// The mode stays until the screens behind it are left.
void GachaSequenceController::StartGachaEndSequence()
{
    ResetGachaBoxScene();
    LeaveRoom();
}

void GachaSequenceController::ResetGachaBoxScene()
{
    PauseFlow = false;
    Empty(GachaBoxSpawnPoint);
    if (Tray) Tray->Reset();
}

void GachaSequenceController::OnDestroyed()
{
    if (!m_isListening) return; // nothing is being opened
    BackButtonManager::StopListening(Bind(this, &GachaSequenceController::SwallowBackKey));
    // Toasts and music outlive the scene.
    Uncover();
    MusicDucking::Restore(kMusicFade);
    if (const Ref<ToastController>& toasts = ToastController::Instance()) toasts->block = false;
}

// They stay on the stack. When they come back they look at the player's purse anew; what the stack itself has hidden stays so.
void GachaSequenceController::ActiveGachaPanels(bool shown)
{
    if (shown) {
        for (const Ref<SceneObject>& panel : std::exchange(s_hiddenPanels, {})) Switch(panel, true);
        return;
    }
    if (!UIManager::HasInstance()) return;
    const auto hide = [](const Ref<UIScreen>& screen) {
        if (!screen || !screen->GetObject().IsActiveItself()) return;
        s_hiddenPanels.Add(&screen->GetObject());
        Switch(screen, false);
    };
    hide(FindOnStack<GachaMainController_r7>());
    hide(FindOnStack<GachaDetailController_r7>());
}

// ---- How the result lists them

static int SectionOf(const RewardEntry& entry)
{
    if (entry.GetItemType() == InventoryItemType::Poster) return 0;
    if (entry.GetItemType() == InventoryItemType::Skin) return 1;
    if (entry.GetItemType() == InventoryItemType::Token) return 2;
    if (entry.GetItemType() == InventoryItemType::Currency) return 3;
    if (entry.ItemRewarded && entry.ItemRewarded->Shard) return 4;
    if (entry.GetItemType() == InventoryItemType::RuneItem) return 5;
    if (entry.GetItemType() == InventoryItemType::BeltItem) return 6;
    return -1;
}

// The rarest superstar first.
static bool IsPosterBefore(const Ptr<RewardEntry>& a, const Ptr<RewardEntry>& b)
{
    const PosterData &posterA = *a->ItemRewarded->Poster, &posterB = *b->ItemRewarded->Poster;
    if (posterA.Rarity() != posterB.Rarity()) return posterA.Rarity() > posterB.Rarity();
    const Ptr<WrestlerData> recruitA = a->GetRecruit(), recruitB = b->GetRecruit();
    if (recruitA && recruitB && recruitA->Tier() != recruitB->Tier()) return recruitA->Tier() > recruitB->Tier();
    if (posterA.WrestlerID() != posterB.WrestlerID()) return CompareLinguistic(posterA.WrestlerID(), posterB.WrestlerID()) < 0;
    return CompareLinguistic(posterA.ID, posterB.ID) < 0;
}

List<Ptr<RewardEntry>> GachaSequenceController::GetSortedList(const List<Ptr<RewardEntry>>& entries)
{
    List<Ptr<RewardEntry>> sorted = entries;
    sorted.RemoveIf([](const Ptr<RewardEntry>& entry) { return SectionOf(*entry) < 0; });
    StableSort(sorted, [](const Ptr<RewardEntry>& a, const Ptr<RewardEntry>& b) {
        const int sectionA = SectionOf(*a), sectionB = SectionOf(*b);
        return sectionA != sectionB ? sectionA < sectionB : sectionA == 0 && IsPosterBefore(a, b);
    });
    return GachaManager::ArrangeRewardOrder(sorted);
}

// ---- The room itself

void GachaSequenceController::UpdateGachaSceneCam() { RayCastTargetCam->SetComponentEnabled(!IsLastItem); }

void GachaSequenceController::OnTapBox()
{
    if (!std::exchange(m_isBoxTapped, true)) PlaySound(GachaTapSound);
}

void GachaSequenceController::SetCardBoxTexture() { isLargeLoot = ToLower(selectedGachaCellIdentifier).find("large") != std::string::npos; }

void GachaSequenceController::OpenBackstage()
{
    if (IsSequenceActive()) return;
    SetBlocked(true);
    StartRoutine(OpenBackstageLater());
}

Routine GachaSequenceController::OpenBackstageLater()
{
    co_await NextFrame();
    ShowRoom(true);
    const Ref<OpenMultipleGachaController>& opening = OpenMultipleGachaController::Instance();
    if (opening && opening->ContainerAnimator) opening->ContainerAnimator->SetComponentEnabled(false);
    Turn(*RayCastTargetCam, kPitchOfBackstage);
    if (const Ref<NewbieModularFTUEController> lessons = NewbieModularFTUEController::Instance())
        lessons->CallModularFTUEAction(ModularFTUEAction::onScreenLoad, "Backstage");
}

void GachaSequenceController::CloseBackstage()
{
    SetBlocked(false);
    ShowRoom(false);
}

// ---- Shards

void GachaSequenceController::ShardExplosion(int shardDelta, const Ptr<RewardEntry>& reward, Callback<> done)
{
    if (done) m_afterShards.Add(std::move(done));
    if (!_isExecutingShardAnim) StartRoutine(ExplodeShards(shardDelta, reward));
}

Routine GachaSequenceController::ExplodeShards(int shardDelta, Ptr<RewardEntry> reward)
{
    _isExecutingShardAnim = true;
    forceSkipExploreVFX = false;
    const RoutineHandle shown = StartRoutine(ShowShards(shardDelta, reward));
    co_await shown; // however it ends, those who wait go on
    _isExecutingShardAnim = false;
    for (const Callback<>& done : std::exchange(m_afterShards, {})) done();
}

static constexpr float SHARD_ANIM_TIME_WAIT = 3, SHARD_ANIM_TEXT_TIME_WAIT = 1, kShardStep = 0.1f; // seconds

Routine GachaSequenceController::ShowShards(int shardDelta, Ptr<RewardEntry> reward)
{
    const InputLock::Hold lock;
    const Ref<CardPackController> package = CardPackController::Instance();
    const Ref<RevealRewardEntryController> card = package ? package->RevealRewardItemController : nullptr;
    if (card) {
        package->EnableSparkCardEffects(false);
        co_await Seconds(0.5);
    }
    if (!reward || !(reward->IsShard() || reward->IsSSPoster())) co_return;

    const int balance = std::max(reward->ItemRewarded->Balance, shardDelta);
    const int needed = reward->CanFuseOrRecruitByShard() ? reward->GetAmoutOfShardToFuseOrRecruit() : 0;
    WriteShards(balance - shardDelta, needed);
    if (shardPicture) reward->LoadItemTextureToImage(shardPicture, nullptr, /*disableFadeIn=*/true);
    Switch(shardAnimationContainer, true);
    co_await Seconds(0.5);
    if (card) card->DisableShardFrame();
    Switch(shardAnimationGroup, true);
    Switch(animProgress, true);

    SkipAnimationManager& taps = *SkipAnimationManager::Instance();
    taps.EnableSkipAnimation(Bind(this, &GachaSequenceController::ForceSkipExploreVFX));
    RoutineHandle counting;
    bool hasCounted = false;
    for (float passed = 0; passed < SHARD_ANIM_TIME_WAIT && !forceSkipExploreVFX;) {
        passed += kShardStep;
        if (passed > SHARD_ANIM_TEXT_TIME_WAIT && !std::exchange(hasCounted, true))
            counting = StartRoutine(CountShards(needed, balance, shardDelta));
        co_await Seconds(kShardStep);
    }
    counting.Stop();
    taps.DisableSkipAnimation();
    for (const Ref<SceneObject>& part : {animProgress, shardAnimationContainer, shardAnimationGroup}) Switch(part, false);
}

Routine GachaSequenceController::CountShards(int needed, int balance, int shardDelta)
{
    for (const int shown : ShardSteps(balance, shardDelta)) {
        co_await Seconds(0.04);
        WriteShards(shown, needed);
        co_await Seconds(0.06);
    }
}

// Without a number to reach they are only counted.
void GachaSequenceController::WriteShards(int shards, int needed)
{
    Write(shardProgressText, Grouped(shards) + (needed > 0 ? "/" + Grouped(needed) : ""));
    shardProgressBar->SetValue(needed > 0 ? float(shards) / float(needed) : 0);
}
