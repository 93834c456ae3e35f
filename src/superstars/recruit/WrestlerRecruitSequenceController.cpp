#include "superstars/recruit/WrestlerRecruitSequenceController.h"

#include "app/assets/ZQXMemoryManager.h"
#include "app/assets/ZQXMusicController.h"
#include "app/assets/ZQXTemplateManager.h"
#include "app/home/ScreenQueries.h"
#include "battle/fight/WrestlerIntroController.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/posters/PosterManagementController.h"
#include "superstars/recruit/MusicDucking.h"
#include "superstars/recruit/WrestlerRecruitDisplayController.h"
#include "superstars/recruit/WrestlerRecruitDisplayLoader.h"
#include "superstars/recruit/WrestlerRecruitSceneLoader.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "superstars/tiles/ClassTierInfoController.h"
#include "superstars/tiles/PosterTileScript.h"
#include "ui/PlaySound.h"
#include "ui/ScreenReports.h"
#include "ui/stack/GlobalBGScreenFadeController.h"
#include "ui/TemplateParts.h"

DESCRIBE(WrestlerRecruitSequenceController)
{
    TEMPLATE("Prefabs/Recruit/Sequence");
    FIELDS(PosterTileTemplate, PosterSpawnPoint, ShatterTemplate, PosterLight, LightGroup, blockCanvas, StampSound, RecruitPosterZoomsound,
        IntroController)
    OPTIONAL_FIELDS(mentorRecruitAnimObject, mentorRecruitAnim, txtNewEntourage, entourageIcon, entourageSprites, classTierInfo)
    BUTTONS(OnClickBlocker)
    HOLDS(onDismissCallback)
}

static constexpr double kLongestAnnouncement = 1.5; // seconds

static void SetRecruiting(bool recruits)
{
    if (const Ref<WrestlerRecruitDisplayLoader>& loader = WrestlerRecruitDisplayLoader::Instance()) loader->IsRecruiting = recruits;
}

void WrestlerRecruitSequenceController::OnCreated()
{
    if (ShatterTemplate) ZQXTemplateManager::FixPrefab(ShatterTemplate);
    Switch(blockCanvas, false);
}

// Also when the scene ends in the middle of it.
void WrestlerRecruitSequenceController::OnDestroyed()
{
    SetRecruiting(false);
    MusicDucking::Restore(1);
    m_screen.GiveBack(0.2f);
    if (const Ref<FrontEndWrestlerController>& stage = FrontEndWrestlerController::Instance()) stage->ShowStage(); // a page may use it
    else if (const Ref<GlobalBGScreenFadeController>& ground = GlobalBGScreenFadeController::Instance()) ground->SetShown(true);
}

// ---- Before it begins

void WrestlerRecruitSequenceController::Populate(const Ptr<PosterData>& poster, bool isTriggerFromOpenGacha, Completion<> dismissed)
{
    Switch(blockCanvas, true);
    SetRecruiting(true);
    IsTriggerFromOpenGacha = isTriggerFromOpenGacha;
    onDismissCallback = std::move(dismissed);
    mPoster = poster;
    mWrestlerToRecruit = poster->WrestlerToRecruit();
    if (classTierInfo && mWrestlerToRecruit) classTierInfo->SetClassTierDisplayInfo(mWrestlerToRecruit->SSGroup());
    if (IntroController) IntroController->InitForRecruit(mWrestlerToRecruit);
    MusicDucking::Lower(2);
}

void WrestlerRecruitSequenceController::FinishPopulate()
{
    SequenceActive = true;
    if (!mWrestlerToRecruit) return OnClickScreenToDismiss(); // nobody to show
    if (IntroController) IntroController->EnableIntroCameras(true, /*isRecruit*/ true);
    if (const Ref<GlobalBGScreenFadeController>& ground = GlobalBGScreenFadeController::Instance()) ground->SetShown(false);
    m_screen.Take(GetObject(), 0.25f);
    if (!IsTriggerFromOpenGacha && PosterSpawnPoint && PosterTileTemplate) {
        mPosterTile = Instantiate(PosterTileTemplate, PosterSpawnPoint)->GetComponentBelow<PosterTileScript>(Inactive::Include);
        mPosterTile->TileMode = PosterTileMode::DisplayOnly;
        mPosterTile->Populate(mPoster, 1);
        mPosterTile->SetActiveClassTier(false);
        EngineExtensions::ChangeLayer(mPosterTile->GetObject(), PosterSpawnPoint->GetLayer());
    }
    StartRoutine(RecruitSequence());
}

void WrestlerRecruitSequenceController::PlayMusic()
{
    audioSource = GetComponent<AudioSource>();
    if (!audioSource) return;
    if (audioSource->clip) return audioSource->Play();
    if (const Ref<ZQXMusicController>& music = ZQXMusicController::Instance())
        music->LoadRecruitMusicClip(Bind(this, [](WrestlerRecruitSequenceController& self, const Ptr<AudioClip>& clip) {
            if (!clip || !self.SequenceActive) return;
            self.audioSource->clip = clip;
            self.audioSource->Play();
        }));
}

// ---- Its steps

// Ends early when the player taps.
Routine WrestlerRecruitSequenceController::Pause(float seconds)
{
    m_tapped = false;
    const double end = Clock::Game() + seconds;
    while (!m_tapped && Clock::Game() < end) co_await NextFrame();
}

Routine WrestlerRecruitSequenceController::RecruitSequence()
{
    PlayMusic();
    if (!IsTriggerFromOpenGacha) {
        if (const Ref<Animator> stand = PosterSpawnPoint ? PosterSpawnPoint->GetComponent<Animator>() : nullptr)
            stand->SetTrigger("TriggerRecruit");
        co_await Pause(1.3f);
        co_await Pause(0.9f);
        co_await AnnounceEntourage();
        if (mPosterTile) {
            mPosterTile->ShowShatterOverlay(true);
            const Vector3 strength =
                Vector3{1, 1, 1} * (0.05f * 400 * mPosterTile->GetTransform().GetWorldScale().x); // a canvas has pixels
            Tween::Shake(mPosterTile, strength, 0.1f);
            PlaySound(StampSound);
            co_await Pause(0.8f);
        }
        StartRoutine(ShatterPoster());
        co_await Seconds(0.3);
    }
    PlaySound(RecruitPosterZoomsound);
    co_await Seconds(0.5);

    if (mPosterTile) DestroySoon(&mPosterTile->GetObject());
    Switch(PosterLight, false);
    Switch(LightGroup, true);
    if (IntroController) {
        IntroController->EnableIntroCameras(true, /*isRecruit*/ true);
        IntroController->ShowBackgroundObjects(true);
        IntroController->ActivateAllRecruitLights(true);
        IntroController->PlayWrestlerAnims(mWrestlerToRecruit->IntroP1Trigger(), IntroController->RecruitWrestlerUnit);
    }
    co_await Pause(1.2f);
    if (const Ref<WrestlerRecruitDisplayController> display = WrestlerRecruitDisplayController::Instance())
        display->Populate(mPoster, IsTriggerFromOpenGacha);
    else SetRecruiting(false);
    co_await Pause(1);
    Switch(blockCanvas, false);
}

// Whoever also serves in entourages is announced as a trainer, coach or mentor.
Routine WrestlerRecruitSequenceController::AnnounceEntourage()
{
    const List<Ptr<TrainerData>>& rows = TrainerDataManager::Instance().GetTrainerBuffs(mWrestlerToRecruit->GroupID());
    if (rows.empty() || !mentorRecruitAnimObject || !txtNewEntourage) co_return;
    static constexpr std::pair<const char*, const char*> kKinds[] = {{"TriggerCoachTrainerAnim", "!!R49_MENTOR_RECRUIT_NEW_TRAINER"},
        {"TriggerCoachTrainerAnim", "!!R49_MENTOR_RECRUIT_NEW_COACH"}, {"TriggerPromoterAnim", "!!R49_MENTOR_RECRUIT_NEW_MENTOR"}};
    const size_t kind = size_t(std::clamp(int(rows[0]->entourageType()), 0, 2));
    isMentorAnimComplete = false;
    Switch(mentorRecruitAnimObject, true);
    if (classTierInfo) classTierInfo->SetTriggerAnimTierSS();
    Write(txtNewEntourage, ZQXLocalization::Get(kKinds[kind].second));
    if (entourageIcon && kind < entourageSprites.size()) entourageIcon->SetSprite(entourageSprites[kind]);
    if (mentorRecruitAnim) mentorRecruitAnim->SetTrigger(kKinds[kind].first);

    m_tapped = false;
    const double end = Clock::Game() + kLongestAnnouncement;
    while (mentorRecruitAnim && !isMentorAnimComplete && !m_tapped && Clock::Game() < end) co_await NextFrame();
    Switch(mentorRecruitAnimObject, false);
}

Routine WrestlerRecruitSequenceController::ShatterPoster()
{
    const Ref<SceneObject> shatter = ShatterTemplate && PosterSpawnPoint ? Instantiate(ShatterTemplate, PosterSpawnPoint) : nullptr;
    if (mPosterTile) DestroySoon(&mPosterTile->GetObject());
    if (!shatter) co_return;
    EngineExtensions::ChangeLayer(*shatter, PosterSpawnPoint->GetLayer());
    shatter->SetActive(true);
    PlaySound(StampSound);
    co_await Seconds(1.2);
    DestroySoon(shatter);
}

// ---- The end

void WrestlerRecruitSequenceController::ResetRecruitScene()
{
    if (IntroController) {
        IntroController->EnableIntroCameras(false, /*isRecruit*/ true);
        IntroController->ResetWrestlerUnits();
    }
    if (const Ref<WrestlerRecruitSceneLoader>& loader = WrestlerRecruitSceneLoader::Instance()) loader->DestroyController();
    if (const Ref<ZQXMemoryManager>& memory = ZQXMemoryManager::Instance())
        memory->StartRoutine(memory->UnloadUnusedAssetsCoroutine("after a recruit"));
}

void WrestlerRecruitSequenceController::OnClickScreenToDismiss()
{
    if (!std::exchange(SequenceActive, false)) return;
    m_screen.GiveBack(0); // at once: a page that is opened now fades out the one below it
    MusicDucking::Restore(1);
    Switch(LightGroup, false);
    ResetRecruitScene();
    if (const Ref<PosterManagementController> details = FindOnStack<PosterManagementController>()) details->CloseScreen();
    LKAnalyticsManager::TriggerInterstitialForLeanPlum("trigger.interstitial_recruit", "", "");
    const Completion<> done = std::exchange(onDismissCallback, nullptr);
    OnClickScreenToDismissEvent();
    done();
}
