#include "superstars/evolve/EvoSequenceController.h"

#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/assets/ZQXSoundPlayer.h"
#include "app/assets/ZQXTemplateManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Text.h"
#include "superstars/evolve/EvoSequenceLoader.h"
#include "superstars/evolve/EvoSequenceTokenTileScript.h"
#include "superstars/evolve/StarBurstingController_R56.h"
#include "superstars/figures/FighterFigure.h"
#include "superstars/hub/RosterSuperstarDetailsController.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/shards/ConvertPorterToShardAnim.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "superstars/stage/StageModel.h"
#include "superstars/tiles/PosterTileScript.h"
#include "superstars/tiles/RarityStarTileScript.h"
#include "ui/PlaySound.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"
#include "ui/tweens/UITweener.h"

using Mode = EvoSequenceMode;

DESCRIBE(EvoSequenceController)
{
    TEMPLATE("Prefabs/UI_EvoSequence_Canvas");
    FIELDS(CameraFadeTime, FlyOutDuration, FlyInDuration, FlyInterval, FlyDistanceAmplitudeY, StarPopDelay, BurstInterval,
        PosterMeshTargetSize, TimeTillPeakEnhanceAnim, TimeTillPeakEvoAnim, TimeTillPeakFuseAnim, EvenSlotScales, OddSlotScales)
    FIELDS(ShowStartBannerTween, HideStartBannerTween, PlayStampTween, BurstAfterStampTween, HideStampTween, StarGridEnterTween,
        GrowStarGridTween, ShowTapToContinueTween, HideTapToContinueTween, FadeIn2DSSTween)
    FIELDS(StartBannerText, BannerText, StampText, RarityStarRoot, TopLayerParent, FlyingTokenParent, starsFlyRoot, shardAnimRoot,
        FlyStartTarget, PosterBurnTarget, SlotParent, SSPortrait2D, SSPortrait2DObj, mSkipPanel, mStampCanvasGr, mStampBrustCanvasGr)
    FIELDS(RarityStarSound, StartEnhanceSound, SlotPlaceholder, RarityStarTemplate, FlyingTokenTemplate, evoTokenTemplate,
        starsBurstTemplate, converShardAnimTemplate)
    OPTIONAL_FIELDS(stageWindow, LoresMainFXTemplate, FlyStartVFXTemplate, StarburstFXTemplate, starsFlyTemplate, FlyDistanceAmplitudeX,
        SlotSizeMax, FlyCurveEase, FlyInCurveEase)
    BUTTONS(OnSkipAnimation, OnClickAdvance)
    HOLDS(m_lock)
}

Ref<EvoSequenceController> EvoSequenceController::Instance()
{
    const Ref<EvoSequenceLoader> loader = EvoSequenceLoader::Instance();
    return loader ? loader->Controller() : nullptr;
}

bool EvoSequenceController::IsActive()
{
    const Ref<EvoSequenceLoader> loader = EvoSequenceLoader::Instance();
    return loader && loader->templateObject && loader->Controller()->mEvoSequenceActive;
}

void EvoSequenceController::OnFirstFrame()
{
    if (std::exchange(isStartFuncCalled, true)) return;
    for (const Ref<SceneObject>& effect : {FlyStartVFXTemplate, StarburstFXTemplate, FlyingTokenTemplate})
        if (effect) ZQXTemplateManager::FixPrefab(effect);
    EnableCanvas(false);
}

void EvoSequenceController::ForceStart() { OnFirstFrame(); }

// Whoever switches it off in the middle gets his screens back.
void EvoSequenceController::OnDisabled()
{
    m_lock = nullptr;
    m_screen.GiveBack(0.1f);
    UnlockBottomMenu();
    mEvoSequenceActive = false;
}

void EvoSequenceController::Init()
{
    if (!mHubCtr) mHubCtr = FindOnStack<RosterSuperstarHubController>();
    if (mHubCtr && !mDetailCtr) mDetailCtr = mHubCtr->rosterDetailTab();
}

void EvoSequenceController::EnableCanvas(bool enable)
{
    if (const Ref<Canvas> canvas = GetComponent<Canvas>()) canvas->SetComponentEnabled(enable);
}

// ---- The bottom menu; the back key does nothing meanwhile

void EvoSequenceController::LockBottomMenu()
{
    m_locksMenu = true;
    BackButtonManager::Swallow(Bind(this, &EvoSequenceController::DoNothing));
    const Ref<BottomMenuController>& menu = BottomMenuController::Instance();
    if (!menu) return;
    menu->HideMenuIfShowing();
    menu->LockExpandButton(true);
}

void EvoSequenceController::UnlockBottomMenu()
{
    if (!std::exchange(m_locksMenu, false)) return;
    BackButtonManager::StopListening(Bind(this, &EvoSequenceController::DoNothing));
    if (const Ref<BottomMenuController>& menu = BottomMenuController::Instance()) menu->LockExpandButton(false);
}

// ---- The banner

std::string EvoSequenceController::GetBannerText(Mode mode)
{
    const auto shout = [](const char* key) { return ToUpper(ZQXLocalization::Get(key)) + "!"; };
    switch (mode) {
    case Mode::Enhance: return shout("!!ROSTER_ENHANCE_INFO_ENHANCE");
    case Mode::Evo: return shout("!!ROSTER_ENHANCE_INFO_EVO");
    case Mode::Fuse: return shout("!!ROSTER_ENHANCE_INFO_FUSE");
    case Mode::LevelUp: return ZQXLocalization::Get("!!LEVEL_UP");
    case Mode::FillUpHollowStar: return ZQXLocalization::Get("!!R35_FILL_UP_TAB_TEXT");
    case Mode::None: break;
    }
    return {};
}

std::string EvoSequenceController::GetStampText(Mode mode)
{
    const auto shout = [](const char* key) { return ToUpper(ZQXLocalization::Get(key)) + "!"; };
    switch (mode) {
    case Mode::Enhance: return shout("!!ROSTER_ENHANCE_INFO_ENHANCE_DONE");
    case Mode::Evo: return shout("!!ROSTER_ENHANCE_INFO_EVO_DONE");
    case Mode::Fuse: return shout("!!ROSTER_ENHANCE_INFO_FUSE_DONE");
    case Mode::FillUpHollowStar: return ZQXLocalization::Get("!!R35_FILLED_TEXT");
    case Mode::LevelUp:
    case Mode::None: break;
    }
    return {};
}

void EvoSequenceController::ShowLevelUpBanner(Mode mode)
{
    LockBottomMenu();
    Write(StartBannerText, GetBannerText(mode));
    isLevelUpBannerShown = true;
    EnableCanvas(true);
    ShowStartBannerTween->PlayWithCallback(Bind(this, &EvoSequenceController::UnlockBottomMenu));
}

void EvoSequenceController::HideLevelUpBanner(Callback<> done)
{
    if (!isLevelUpBannerShown) return done();
    StartRoutine(HideBanner(std::move(done)));
}

Routine EvoSequenceController::HideBanner(Callback<> done)
{
    if (ShowStartBannerTween->AnyTweenPlaying()) co_await NextFrame();
    UnlockBottomMenu(); // the tween that would have done it is cut short
    HideStartBannerTween->PlayWithCallback(std::move(done));
}

// ---- The start

AnimSequenceMode EvoSequenceController::ChooseVariant(Mode mode, const WrestlerItem* before, const WrestlerItem* after)
{
    const int from = before ? before->Form->Rarity() : 0, to = after ? after->Form->Rarity() : 0;
    switch (mode) {
    case Mode::Enhance: return from >= 6 ? AnimSequenceMode::EvoAndEnhance_6Stars : AnimSequenceMode::Classic;
    case Mode::Evo:
        if (to == 6) return AnimSequenceMode::Evo_5Stars_6Stars;
        return to >= 7 ? AnimSequenceMode::EvoAndEnhance_6Stars : AnimSequenceMode::Classic;
    case Mode::Fuse:
    case Mode::FillUpHollowStar: return to >= 6 ? AnimSequenceMode::FusingAndFilling_6Stars : AnimSequenceMode::Classic;
    default: return AnimSequenceMode::Classic;
    }
}

void EvoSequenceController::StartEvoEnhanceSequence(const Ptr<WrestlerItem>& before, const Ptr<WrestlerItem>& after, Mode mode)
{
    EvoEnhanceCo.Stop();
    LockBottomMenu();
    EnableCanvas(true);
    Init();
    mPrevWrestler = before ? before : PlayerInfoScript::Resources().GetCurrentWrestler();
    mNewWrestler = after;
    if (!mNewWrestler && mPrevWrestler) mNewWrestler = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(mPrevWrestler->Form->GroupID());
    if (!mNewWrestler) mNewWrestler = mPrevWrestler;
    mCurrentEvoMode = mode;
    mEvoSequenceActive = true;
    m_flights.clear();
    mFusingStars.clear();
    if (!mPrevWrestler) { // nobody to celebrate
        StartRoutine(FinishEvoSequence());
        return;
    }
    currentAnimMode = ChooseVariant(mode, mPrevWrestler.get(), mNewWrestler.get());
    PlaySound(StartEnhanceSound);
    if (ZQXLODManager::IsLowEndDevice())
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(mNewWrestler->PortraitTextureBig(), SSPortrait2D);

    if (currentAnimMode == AnimSequenceMode::Evo_5Stars_6Stars) EvoEnhanceCo = StartRoutine(EvoEnhance6StarsSequence_R56());
    else {
        if (mode == Mode::Enhance || mode == Mode::Evo)
            for (int i = 0; i < TokenTiles().Count(); i++) m_flights.Add(GetDuplicatedObj(i, /*isToken*/ true));
        else SetupFlyingPoster();
        EvoEnhanceCo = StartRoutine(EvoEnhanceSequence());
    }
    if (const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance(); stage && !ZQXLODManager::IsLowEndDevice())
        stage->SwitchWrestlerCam(WrestlerCamMode::FaceSide);
}

// ---- Stamp and tap

void EvoSequenceController::ShowStamp(bool atOnce)
{
    const std::string text = GetStampText(mCurrentEvoMode);
    Write(StampText, text);
    Write(BannerText, text);
    if (!atOnce) return PlayStampTween->PlayWithCallback(Bind(this, &EvoSequenceController::BurstAfterStamp));
    Switch(mStampCanvasGr, true);
    if (mStampCanvasGr) mStampCanvasGr->SetAlpha(1);
    PlayStampTween->End();
}

void EvoSequenceController::BurstAfterStamp() { PlayTween(BurstAfterStampTween); }

void EvoSequenceController::EnableSkip(bool shown)
{
    if (!shown) return PlayTween(HideTapToContinueTween);
    ShowTapToContinueTween->PlayWithCallback(Bind(this, &EvoSequenceController::OnTapCanBegin));
}

void EvoSequenceController::OnTapCanBegin()
{
    CR_WaitToUnlockAfterEvo.Stop();
    CR_WaitToUnlockAfterEvo = StartRoutine(WaitToUnlockAfterEvo());
}

// Should a step have kept the celebration's lock, the player can go on all the same.
Routine EvoSequenceController::WaitToUnlockAfterEvo()
{
    co_await Seconds(3);
    m_lock = nullptr;
}

// ---- What the superstar does

void EvoSequenceController::TriggerSSAnim()
{
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    if (!stage) return;
    if (const Ref<SceneObject> model = stage->GetLoadedModel(0)) // his belt and boots show the new tier
        if (const Ref<FighterFigure> figure = model->GetComponent<FighterFigure>()) figure->SetLook(FighterLook::Of(*mNewWrestler));
    if (ZQXLODManager::IsLowEndDevice()) {
        if (!LoresMainFXTemplate) return;
        const Ref<SceneObject> effect = Instantiate(LoresMainFXTemplate, &TopLayerParent->GetObject());
        effect->GetTransform().SetPosition(SSPortrait2DObj->GetTransform().GetPosition());
        stage->FuseEvoVFXLowRes(effect, ClassNameOf(mNewWrestler->GetMainGemType()));
        return;
    }
    if (mCurrentEvoMode == Mode::Enhance) stage->PlayWrestlerFuseEvoAnim("Enhance", 0);
    if (mCurrentEvoMode == Mode::Evo) stage->PlayWrestlerFuseEvoAnim("Evo", 0);
    if (mCurrentEvoMode == Mode::Fuse || mCurrentEvoMode == Mode::FillUpHollowStar) stage->PlayWrestlerFuseEvoAnim("Fuse", 0);
}

float EvoSequenceController::PeakSeconds() const
{
    switch (mCurrentEvoMode) {
    case Mode::Enhance: return TimeTillPeakEnhanceAnim;
    case Mode::Evo: return TimeTillPeakEvoAnim;
    case Mode::Fuse:
    case Mode::FillUpHollowStar: return TimeTillPeakFuseAnim;
    default: return 1;
    }
}

// ---- Skipping

void EvoSequenceController::ActiveSkipPanel(bool shown) { Switch(mSkipPanel, shown); }

void EvoSequenceController::OnSkipAnimation()
{
    if (mSkipAnimation || !EvoEnhanceCo) return;
    m_lock = std::make_unique<InputLock::Hold>();
    ActiveSkipPanel(false);
    mSkipAnimation = true;
    if (!std::exchange(mIsWaittingBurnPoster, false)) return; // it passes over the rest by itself
    EvoEnhanceCo.Stop();
    EvoEnhanceCo = StartRoutine(EvoEnhanceSequenceContinue());
}

static void EndNow(const Ref<UITweenController>& tween)
{
    if (tween && tween->AnyTweenPlaying()) tween->End();
}

static void StopNow(const Ref<UITweenController>& tween)
{
    if (tween && tween->AnyTweenPlaying()) tween->StopAndReset();
}

static void HideEffects(SceneObject& top, const Ref<SceneObject>& effect)
{
    if (!effect) return;
    for (const Ref<SceneObject>& part : FindNamesBelow(top, effect->GetName())) part->SetActive(false);
}

// Whatever still moves jumps to its end, so that the summary shows everything at once.
void EvoSequenceController::ForceEndAll(RoutineHandle reveal)
{
    EndNow(StarGridEnterTween);
    if (audioSource && audioSource->IsPlaying()) audioSource->Stop();
    for (const Ref<RarityStarTileScript>& star : mStarObjects) {
        if (!star) continue;
        StopNow(star->AmbientTween);
        StopNow(star->GlowTween);
    }
    for (const Flight& flight : m_flights)
        if (flight.script && flight.object) DestroySoon(flight.object);
    if (mPosterScript) DestroySoon(&mPosterScript->GetObject());
    if (mBurningPoster && !ZQXLODManager::IsLowEndDevice()) DestroySoon(mBurningPoster);

    if (const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance(); stage && !ZQXLODManager::IsLowEndDevice()) {
        stage->StopWrestlerAnimFromEvoEnhanceSequence(mCurrentEvoMode, 0);
        StartRoutine(stage->WrestlerRotationReset(0));
    } else HideEffects(TopLayerParent->GetObject(), LoresMainFXTemplate);

    reveal.Stop();
    const int rarity = mNewWrestler->Form->Rarity();
    for (int i = 0; i < std::min(rarity, mStarObjects.Count()); i++) {
        const Ref<RarityStarTileScript>& star = mStarObjects[size_t(i)];
        if (!star) continue;
        EndNow(star->EvolveTween);
        HideEffects(star->GetObject(), StarburstFXTemplate);
    }
    StopNow(GrowStarGridTween);
    if (const Ref<ZQXSoundPlayer> player = ZQXSoundPlayer::Instance()) player->ResetRandomPitch();
    EndNow(PlayStampTween);
    StopNow(BurstAfterStampTween);
}
