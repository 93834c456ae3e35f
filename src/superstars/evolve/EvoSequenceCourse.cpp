// The celebration from its first step to the player's tap. What it waits for may fail, so each wait has an end.
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXSoundPlayer.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/LayoutGroup.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/evolve/EvoSequenceTokenTileScript.h"
#include "superstars/evolve/StarBurstingController_R56.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/recruit/MusicDucking.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "superstars/stage/RosterLightController.h"
#include "superstars/tiles/PosterTileScript.h"
#include "superstars/tiles/RarityStarTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static constexpr double kLongestWait = 20;
static constexpr float kSlotRowWidth = 580, kStarRootOverBadge = 405;

static bool UsesPoster(EvoSequenceMode mode) { return mode == EvoSequenceMode::Fuse || mode == EvoSequenceMode::FillUpHollowStar; }

Routine EvoSequenceController::WaitWhile(bool (*holds)(const EvoSequenceController&))
{
    const double end = Clock::Real() + kLongestWait;
    while (!mSkipAnimation && Clock::Real() < end && holds(*this)) co_await NextFrame();
}

void EvoSequenceController::PrepareSlots(int count)
{
    const float edge = std::min(std::floor(kSlotRowWidth / float(std::max(count, 1))), SlotSizeMax);
    SlotParent->SetCellSize({edge, edge});
}

// The page fades out, the hall grows dark, and the light takes the colour of his class.
void EvoSequenceController::DarkenScene()
{
    StartRoutine(CanvasFadeOut());
    Switch(stageWindow, true);
    if (const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance()) stage->FrontEndLightAnim();
    if (const Ref<RosterLightController>& light = RosterLightController::Instance()) light->StartRoutine(light->ConvertToClassColor());
}

// They gather in the place of the tokens.
void EvoSequenceController::TakeStarsOffPoster()
{
    if (!m_flights.empty()) mBurningPoster = m_flights[0].object;
    m_flights.clear();
    for (int i = 0; i < mFusingStars.Count() && !mSkipAnimation; i++) {
        const Flight flight = GetDuplicatedObj(i, /*isToken*/ false);
        m_flights.Add(flight);
        flight.script->StopAnimator();
        flight.object->SetActive(true);
        mFusingStars[size_t(i)]->SetActive(false);
    }
    mFusingStars.clear();
}

void EvoSequenceController::ReplaceStarsByBadge()
{
    for (const Ref<RarityStarTileScript>& star : mStarObjects)
        if (star) DestroySoon(&star->GetObject());
    mStarObjects.clear();
    MakeBadge(/*fuses*/ true);
}

Routine EvoSequenceController::LetGoOfScene()
{
    if (const Ref<RosterLightController>& light = RosterLightController::Instance())
        light->StartRoutine(light->ConvertBackToDefaultColor());
    co_await Seconds(0.5);
    m_lock = nullptr;
    EnableSkip(true);
}

Routine EvoSequenceController::EvoEnhanceSequence()
{
    const bool usesPoster = UsesPoster(mCurrentEvoMode), hasBadge = currentAnimMode == AnimSequenceMode::EvoAndEnhance_6Stars;
    const bool canSkip = ShowingSkipAnimationPanel();
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    m_lock = std::make_unique<InputLock::Hold>();
    starBursting = nullptr;
    mIsWaittingBurnPoster = mSkipAnimation = false;
    mFlyingCount = mEnergyShotCount = 0;
    MusicDucking::Lower(2);

    // Where the tokens gather before they burst
    const int slots = usesPoster ? mFusingPosterRarity : m_flights.Count();
    PrepareSlots(slots);
    for (int i = 0; i < slots; i++) mSlotObjects.Add(Instantiate(SlotPlaceholder, &SlotParent->GetObject()));
    co_await NextFrame();

    // The hush
    if (!ZQXLODManager::IsLowEndDevice()) StartRoutine(FadeColorLockerRoom(true));
    if (stage) stage->StartRoutine(stage->WrestlerRotationReset(0));
    co_await Seconds(0.25);

    if (usesPoster) FlyTokenIn(0);
    else StartRoutine(FlyTokenOut());
    DarkenScene();
    if (hasBadge) MakeBadge(/*fuses*/ false);
    co_await Seconds(FlyInDuration);
    co_await Seconds(StarPopDelay);
    if (!hasBadge) {
        StarGridEnterTween->ResetToBeginning();
        PopulateStars(*mPrevWrestler, true);
        for (const Ref<RarityStarTileScript>& star : mStarObjects) Switch(star, true);
        StarGridEnterTween->Play();
    }
    if (canSkip) {
        m_lock = nullptr;
        ActiveSkipPanel(true);
    }
    co_await WaitWhile([](const EvoSequenceController& self) { return self.mFlyingCount > 0; });
    PlayEvoMusic();

    // Tokens, or the poster's stars: each bursts, and its light strikes the row of stars
    if (usesPoster) TakeStarsOffPoster();
    for (int i = 0; i < m_flights.Count() && !mSkipAnimation; i++) {
        if (const Ref<EvoSequenceTokenTileScript> script = m_flights[size_t(i)].script) script->StartRoutine(script->SpawnBurst(i));
        co_await Seconds(BurstInterval);
    }
    co_await WaitWhile([](const EvoSequenceController& self) { return self.mEnergyShotCount < self.m_flights.Count(); });
    if (usesPoster && !mSkipAnimation) co_await SpawnBurn();

    // The peak
    if (hasBadge && starBursting) starBursting->PlayAnim();
    if (!mSkipAnimation) {
        TriggerSSAnim();
        mIsWaittingBurnPoster = true;
        co_await Seconds(PeakSeconds());
    }
    mIsWaittingBurnPoster = false;

    RoutineHandle reveal;
    if (currentAnimMode == AnimSequenceMode::FusingAndFilling_6Stars) {
        ReplaceStarsByBadge();
        if (const Ref<ZQXSoundPlayer> player = ZQXSoundPlayer::Instance()) player->PlayOneShot(RarityStarSound, true);
    } else if (mSkipAnimation) StaggerRarityStarNoRoutine();
    else {
        reveal = StartRoutine(StaggerRarityStar());
        co_await reveal;
    }

    const bool skipped = mSkipAnimation;
    ShowStamp(/*atOnce*/ skipped);
    if (skipped) {
        ForceEndAll(reveal);
        if (currentAnimMode == AnimSequenceMode::FusingAndFilling_6Stars) {
            RarityStarRoot->SetLocalPosition({0, kStarRootOverBadge, 0});
            RarityStarRoot->SetLocalScale({1, 1, 1});
        }
        mSkipAnimation = false;
        CR_WaitToUnlockAfterEvo.Stop();
    } else if (canSkip) ActiveSkipPanel(false);
    co_await LetGoOfScene();
}

// After a skip in the middle of the peak.
Routine EvoSequenceController::EvoEnhanceSequenceContinue()
{
    if (currentAnimMode == AnimSequenceMode::FusingAndFilling_6Stars) ReplaceStarsByBadge();
    else StaggerRarityStarNoRoutine();
    ShowStamp(/*atOnce*/ true);
    ForceEndAll({});
    mSkipAnimation = false;
    co_await LetGoOfScene();
}
