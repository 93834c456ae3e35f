#pragma once
#include "app/moments/WholeScreen.h"
#include "core/InputLock.h"
#include "engine/animation/Curve.h"
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

#include <memory>

class AudioClip;
class AudioSource;
class CanvasGroup;
class ConvertPorterToShardAnim;
class EvoSequenceTokenTileScript;
class GridLayoutGroup;
class Image;
class InventoryTileScript;
class PosterTileScript;
class RarityStarTileScript;
class RosterSuperstarDetailsController;
class RosterSuperstarHubController;
class Sprite;
class StarBurstingController_R56;
class Text;
class Texture;
class UITweenController;

// What is celebrated, and what the banner before it announces.
ENUM(EvoSequenceMode, Enhance = 0, Evo, Fuse, LevelUp, FillUpHollowStar, None)

// How: from six stars on, a single star with a number takes the place of the row.
ENUM(AnimSequenceMode, Classic = 0, Evo_5Stars_6Stars, EvoAndEnhance_6Stars, FusingAndFilling_6Stars)

// Celebrates a superstar that has become better, over his hub. Before that, its banner stands while the request runs:
//
//     const Ref<EvoSequenceController> evolve = EvoSequenceController::Instance();
//     evolve->ShowLevelUpBanner(EvoSequenceMode::Evo);                            // with the request
//     evolve->HideLevelUpBanner(nullptr);                                         // with its answer
//     evolve->StartEvoEnhanceSequence(before, after, EvoSequenceMode::Evo);       // the player's tap ends it
//
// At its end it runs the hub's FinishEvoEnhanceSequence, which waits until mEvoSequenceActive is clear: CleanupAfterSequence
// clears it, called by the hub as soon as it can be seen again.
//
// A source for each topic: this one has banner, start and skip; EvoSequenceCourse the celebration itself; EvoSequencePieces what
// flies and the row of stars; EvoSequenceSixStars; EvoSequenceFinish what follows the player's tap.
class EvoSequenceController : public Component {
    COMPONENT(EvoSequenceController, Component)
public:
    static Ref<EvoSequenceController> Instance(); // makes it on first use; none outside the front end
    static bool HasInstance() { return bool(Instance()); }
    static bool IsActive(); // a celebration runs; never makes the object

    // ---- From outside
    void ShowLevelUpBanner(EvoSequenceMode mode);
    void HideLevelUpBanner(Callback<> done);
    // Without `before` the player's current superstar, without `after` the owned one of the same group.
    void StartEvoEnhanceSequence(const Ptr<WrestlerItem>& before, const Ptr<WrestlerItem>& after, EvoSequenceMode mode);
    void CleanupAfterSequence() { mEvoSequenceActive = false; }
    void ForceStart();

    EvoSequenceMode CurrentEvoMode() const { return mCurrentEvoMode; }
    Ptr<Sprite> PosterSprite() const; // of the poster that is used up
    bool ShowingSkipAnimationPanel() const { return mCurrentEvoMode == EvoSequenceMode::FillUpHollowStar; }
    static std::string GetBannerText(EvoSequenceMode mode);
    static std::string GetStampText(EvoSequenceMode mode);
    static AnimSequenceMode ChooseVariant(EvoSequenceMode mode, const WrestlerItem* before, const WrestlerItem* after);

    void OnSkipAnimation();
    void OnClickAdvance();

    // ---- For the pieces that fly
    void TriggerFlyAnimator(int index);
    void FlyTokenIn(int index);
    void DestroyFlyFx(const Ref<SceneObject>& object);
    void GlowStars();
    Ref<Transform> GetStarTargetForEnergy(int index) const;

    void OnFirstFrame() override;
    void OnDisabled() override;

    // ---- State
    EvoSequenceMode mCurrentEvoMode = EvoSequenceMode::Enhance;
    AnimSequenceMode currentAnimMode = AnimSequenceMode::Classic;
    bool mEvoSequenceActive = false; // no toasts meanwhile
    bool mSkipAnimation = false;
    bool isStartFuncCalled = false;
    Ptr<WrestlerItem> mPrevWrestler, mNewWrestler;
    Ref<RosterSuperstarHubController> mHubCtr;
    Ref<RosterSuperstarDetailsController> mDetailCtr;
    int mFlyingCount = 0;     // in the air
    int mEnergyShotCount = 0; // have hit

    // Said by who pays, before the request
    bool isFuseByShard = false;
    Ptr<PosterData> convertShardPosterData; // turns into shards at the end; none when it is used up

    // ---- Template
    float CameraFadeTime = 1, FlyOutDuration = 2, FlyInDuration = 1, FlyInterval = 0.5f; // seconds
    float FlyDistanceAmplitudeX = 0, FlyDistanceAmplitudeY = 10;                         // by so much a way bulges
    float StarPopDelay = 0.3f, BurstInterval = 0.3f, PosterMeshTargetSize = 900, SlotSizeMax = 120;
    float TimeTillPeakEnhanceAnim = 1, TimeTillPeakEvoAnim = 1, TimeTillPeakFuseAnim = 1;
    List<float> EvenSlotScales, OddSlotScales;
    Ease FlyCurveEase = Ease::QuadInOut, FlyInCurveEase = Ease::QuadInOut;

    Ref<UITweenController> ShowStartBannerTween, HideStartBannerTween, PlayStampTween, BurstAfterStampTween, HideStampTween,
        StarGridEnterTween, GrowStarGridTween, ShowTapToContinueTween, HideTapToContinueTween, FadeIn2DSSTween;
    Ref<Text> StartBannerText, BannerText, StampText;
    Ref<Transform> RarityStarRoot, TopLayerParent, FlyingTokenParent, starsFlyRoot, shardAnimRoot, FlyStartTarget, PosterBurnTarget;
    Ref<GridLayoutGroup> SlotParent;
    Ref<Image> SSPortrait2D;
    Ref<SceneObject> SSPortrait2DObj, mSkipPanel;
    Ref<SceneObject> stageWindow; // where the superstar stands meanwhile
    Ref<CanvasGroup> mStampCanvasGr, mStampBrustCanvasGr;
    Ptr<AudioClip> RarityStarSound, StartEnhanceSound;
    Ref<SceneObject> SlotPlaceholder, RarityStarTemplate, LoresMainFXTemplate, FlyingTokenTemplate, FlyStartVFXTemplate,
        StarburstFXTemplate, starsFlyTemplate, evoTokenTemplate, starsBurstTemplate, converShardAnimTemplate;

private:
    // Copies of tokens and stars, or the poster, by the order in which they leave.
    struct Flight {
        Ref<SceneObject> object;
        Ref<EvoSequenceTokenTileScript> script; // none for the poster
    };

    // EvoSequenceController
    void Init();
    void EnableCanvas(bool enable);
    void LockBottomMenu();
    void UnlockBottomMenu();
    void DoNothing() {}
    Routine HideBanner(Callback<> done);
    void ActiveSkipPanel(bool shown);
    void EnableSkip(bool shown);
    void OnTapCanBegin();
    Routine WaitToUnlockAfterEvo();
    void ShowStamp(bool atOnce);
    void BurstAfterStamp();
    void ForceEndAll(RoutineHandle reveal);
    void TriggerSSAnim();
    float PeakSeconds() const;

    // EvoSequenceCourse
    Routine EvoEnhanceSequence();
    Routine EvoEnhanceSequenceContinue();
    Routine WaitWhile(bool (*holds)(const EvoSequenceController&));
    void PrepareSlots(int count);
    void DarkenScene();
    void TakeStarsOffPoster();
    void ReplaceStarsByBadge();
    Routine LetGoOfScene(); // the player may tap

    // EvoSequencePieces
    const List<Ref<InventoryTileScript>>& TokenTiles() const;
    Flight GetDuplicatedObj(int index, bool isToken);
    void SetupFlyingPoster();
    Ref<PosterTileScript> MakePoster();
    void OnPosterPicture(const Ptr<Texture>& picture);
    Routine FlyTokenOut();
    Routine DisableAnimator(int index);
    List<Vector3> GetFlyPath(const SceneObject& object, Vector3 from, Vector3 to) const;
    float GetTargetSlotScale(int index) const;
    Routine SpawnBurn();
    Routine StaggerStarGlow(Ref<RarityStarTileScript> star);
    void PopulateStars(const WrestlerItem& wrestler, bool ambient);
    Routine StaggerRarityStar();
    void StaggerRarityStarNoRoutine();
    Routine FadeStars();

    // EvoSequenceSixStars
    Routine EvoEnhance6StarsSequence_R56();
    void MakeBadge(bool fuses);

    // EvoSequenceFinish
    void ShowConverShardAnim();
    void OnShardsShown();
    void OnClickAdvanceOriginal();
    Routine EndShardsAtLast(Ref<ConvertPorterToShardAnim> effect);
    void HideStampBrustManually();
    Routine FinishEvoSequence();
    Routine CanvasFadeOut();
    Routine CanvasFadeBackIn();
    void HideBottomSection();
    Routine FadeColorLockerRoom(bool fadeBlack);
    void PlayEvoMusic();
    void OnMusicLoaded(const Ptr<AudioClip>& clip);
    Routine FadeOutRecruitBGM(float fadeSpeed);

    int mFusingPosterRarity = 0;
    List<Ref<SceneObject>> mFusingStars; // of the poster; each becomes one that flies
    Ref<PosterTileScript> mPosterScript;
    Ref<SceneObject> mBurningPoster;
    List<Ref<RarityStarTileScript>> mStarObjects;
    List<Flight> m_flights;
    List<Ref<SceneObject>> mSlotObjects, listObjectEvo5sTo6s;
    bool mIsWaittingBurnPoster = false;
    bool isLevelUpBannerShown = false;
    Ref<StarBurstingController_R56> starBursting;
    Vector3 cacheStarRootPos;
    RoutineHandle EvoEnhanceCo, CR_WaitToUnlockAfterEvo;
    Ref<ConvertPorterToShardAnim> convertShardAnim;
    Ref<AudioSource> audioSource;
    WholeScreen m_screen;
    std::unique_ptr<InputLock::Hold> m_lock; // of the celebration, until the player may tap
    bool m_locksMenu = false;
};
