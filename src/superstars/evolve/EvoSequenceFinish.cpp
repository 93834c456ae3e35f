// What follows the player's tap: a used poster turns into shards, the screens come back, and the hub shows what has become of him.
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXMusicController.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LayoutGroup.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/evolve/EvoSequenceTokenTileScript.h"
#include "superstars/evolve/StarBurstingController_R56.h"
#include "superstars/hub/RosterSuperstarDetailsController.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/recruit/MusicDucking.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/shards/ConvertPorterToShardAnim.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "superstars/tiles/PosterTileScript.h"
#include "superstars/tiles/RarityStarTileScript.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using Mode = EvoSequenceMode;

// ---- The tap

// A poster that his stars have outgrown is worth shards.
static bool TurnsIntoShards(const Ptr<PosterData>& poster, const WrestlerItem& wrestler)
{
    const Ptr<WrestlerData> recruit = poster ? poster->WrestlerToRecruit() : nullptr;
    if (!recruit) return false;
    const int rarity = recruit->Rarity(), started = wrestler.StartedRarity;
    return rarity < started || (rarity == started && (rarity < wrestler.Form->Rarity() || wrestler.Form->Tier() >= recruit->Tier()));
}

void EvoSequenceController::OnClickAdvance()
{
    if (m_lock || !mNewWrestler || mCurrentEvoMode == Mode::None || convertShardAnim) return;
    EnableSkip(false);
    if (mCurrentEvoMode != Mode::FillUpHollowStar) {
        if (isFuseByShard && convertShardPosterData) return ShowConverShardAnim();
        return OnClickAdvanceOriginal();
    }
    if (!mDetailCtr) return OnClickAdvanceOriginal();
    if (TurnsIntoShards(convertShardPosterData, *mNewWrestler)) ShowConverShardAnim();
    else OnClickAdvanceOriginal();
    mDetailCtr->UpdateRosterInventoryController();
    convertShardPosterData = nullptr;
}

void EvoSequenceController::ShowConverShardAnim()
{
    PlayTween(HideStampTween);
    const Ref<SceneObject> object = Instantiate(converShardAnimTemplate, &shardAnimRoot->GetObject());
    convertShardAnim = object->GetComponent<ConvertPorterToShardAnim>();
    if (!convertShardAnim) {
        DestroySoon(object);
        return OnClickAdvanceOriginal();
    }
    object->GetTransform().SetLocalPosition({});
    object->GetTransform().SetLocalScale({1, 1, 1});
    convertShardAnim->Init(mNewWrestler, convertShardPosterData, Bind(this, &EvoSequenceController::OnShardsShown));
    StartRoutine(EndShardsAtLast(convertShardAnim));
}

// Whatever becomes of the effect, the player goes on.
Routine EvoSequenceController::EndShardsAtLast(Ref<ConvertPorterToShardAnim> effect)
{
    constexpr float kLongest = 8;
    co_await RealSeconds(kLongest);
    if (effect && effect == convertShardAnim) OnShardsShown();
}

void EvoSequenceController::OnShardsShown()
{
    if (!convertShardAnim) return;
    DestroySoon(&std::exchange(convertShardAnim, nullptr)->GetObject());
    convertShardPosterData = nullptr;
    OnClickAdvanceOriginal();
}

void EvoSequenceController::OnClickAdvanceOriginal()
{
    EvoEnhanceCo.Stop();
    EvoEnhanceCo = {};
    if (!ZQXLODManager::IsLowEndDevice()) StartRoutine(FadeColorLockerRoom(false));
    if (mStampBrustCanvasGr && mStampBrustCanvasGr->GetObject().IsActive()) PlayTween(HideStampTween);
    else HideStampBrustManually();
    StartRoutine(FinishEvoSequence());
}

void EvoSequenceController::HideStampBrustManually()
{
    for (const Ref<CanvasGroup>& group : {mStampCanvasGr, mStampBrustCanvasGr}) {
        if (!group) continue;
        group->SetAlpha(0);
        group->GetObject().SetActive(false);
    }
}

// ---- The finish

Routine EvoSequenceController::FinishEvoSequence()
{
    const Ref<RosterSuperstarHubController> hub = mHubCtr;
    {
        const InputLock::Hold lock;
        CR_WaitToUnlockAfterEvo.Stop();
        for (const Flight& flight : m_flights) DestroySoon(flight.object);
        if (starBursting) DestroySoon(&starBursting->GetObject());
        for (const Ref<SceneObject>& object : listObjectEvo5sTo6s) DestroySoon(object);
        co_await FadeStars();

        StartRoutine(CanvasFadeBackIn());
        if (mPosterScript) DestroySoon(&mPosterScript->GetObject());
        DestroySoon(mBurningPoster);
        mPosterScript = nullptr;
        mBurningPoster = nullptr;
        m_flights.clear();
        listObjectEvo5sTo6s.clear();
        mStarObjects.clear();
        if (currentAnimMode == AnimSequenceMode::EvoAndEnhance_6Stars) RarityStarRoot->SetLocalPosition(cacheStarRootPos);
        for (const Ref<SceneObject>& slot : mSlotObjects) DestroySoon(slot);
        mSlotObjects.clear();
        EnableCanvas(false);
        MusicDucking::Restore(1);
        StartRoutine(FadeOutRecruitBGM(1));
        if (!hub) CleanupAfterSequence(); // nobody waits for the end
        else co_await hub->FinishEvoEnhanceSequence();
        mCurrentEvoMode = Mode::None;
        mEvoSequenceActive = false;
    }
    UnlockBottomMenu();
}

// ---- The other screens

Routine EvoSequenceController::CanvasFadeOut()
{
    if (mHubCtr) co_await mHubCtr->QuickHideHub(true);
    if (ZQXLODManager::IsLowEndDevice()) PlayTween(FadeIn2DSSTween);
    m_screen.Take(GetObject(), CameraFadeTime);
}

Routine EvoSequenceController::CanvasFadeBackIn()
{
    const InputLock::Hold lock;
    Switch(stageWindow, false);
    m_screen.GiveBack(CameraFadeTime);
    co_await Seconds(CameraFadeTime);

    if (mHubCtr && mCurrentEvoMode == Mode::Fuse) { // he may have new moves and trainers, so the hub begins at its first page
        mHubCtr->StartRoutine(mHubCtr->QuickHideHub(false));
        co_await EndOfFrame();
        if (mHubCtr->tabManager) mHubCtr->tabManager->OnClickTab(0);
        HideBottomSection();
    } else {
        HideBottomSection();
        if (mHubCtr) co_await mHubCtr->QuickHideHub(false);
    }
    if (mHubCtr) mHubCtr->Handle3DModelVisibility();
    if (ZQXLODManager::IsLowEndDevice()) Switch(SSPortrait2DObj, false);
}

void EvoSequenceController::HideBottomSection()
{
    if (!mDetailCtr) Init();
}

// ---- The hall

Routine EvoSequenceController::FadeColorLockerRoom(bool fadeBlack)
{
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    if (!stage) co_return;
    const auto show = [&stage](bool room) {
        Switch(stage->LockerRoomObj, room);
        Switch(stage->FuseEvo_BG, !room);
    };
    if (!fadeBlack) show(true);
    const Ref<SceneObject> room = stage->LockerRoomObj;
    const Ref<Renderer> renderer = room ? room->GetComponentBelow<Renderer>(Inactive::Include) : nullptr;
    const Ptr<Material> material = renderer ? renderer->GetMaterial() : nullptr;
    const Color black{0, 0, 0, 1}, from = fadeBlack ? Color() : black, to = fadeBlack ? black : Color();
    for (float rate = 0; material && rate < 1;) {
        rate = std::min(rate + Clock::GameDelta() / CameraFadeTime, 1.0f);
        material->SetColor("_TintColor", Lerp(from, to, rate));
        co_await NextFrame();
    }
    if (fadeBlack && stage) show(false);
}

// ---- Music

void EvoSequenceController::PlayEvoMusic()
{
    audioSource = GetComponent<AudioSource>();
    if (mSkipAnimation || !audioSource) return;
    if (audioSource->clip) {
        audioSource->volume = 1;
        audioSource->Play();
    } else if (const Ref<ZQXMusicController>& music = ZQXMusicController::Instance())
        music->LoadRecruitMusicClip(Bind(this, &EvoSequenceController::OnMusicLoaded));
}

void EvoSequenceController::OnMusicLoaded(const Ptr<AudioClip>& clip)
{
    if (mSkipAnimation || !clip || !audioSource || !mEvoSequenceActive) return;
    audioSource->clip = clip;
    audioSource->Play();
}

Routine EvoSequenceController::FadeOutRecruitBGM(float fadeSpeed)
{
    while (audioSource && audioSource->volume > 0) {
        audioSource->volume = std::max(audioSource->volume - Clock::GameDelta() * fadeSpeed, 0.0f);
        co_await NextFrame();
    }
    if (audioSource) audioSource->Stop();
}
