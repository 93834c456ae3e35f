#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class AudioClip;
class AudioSource;
class CanvasFader;
class CanvasGroup;
class ConvertPorterToShardAnim;
class EvoSequenceTokenTileScript;
class GridLayoutGroup;
class Image;
class PosterTileScript;
class RarityStarTileScript;
class RosterSuperstarDetailsController;
class RosterSuperstarHubController;
class Sprite;
class StarBurstingController_R56;
class Text;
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
class EvoSequenceController : public Component {
    COMPONENT(EvoSequenceController, Component)
public:
    static Ref<EvoSequenceController> Instance(); // makes it on first use; none outside the front end
    static bool HasInstance() { return bool(Instance()); }
    static bool IsActive(); // a celebration runs; never makes the object

    void ShowLevelUpBanner(EvoSequenceMode mode);
    void HideLevelUpBanner(Callback<> done);
    // Without `before` the player's current superstar, without `after` the owned one of the same group.
    void StartEvoEnhanceSequence(const Ptr<WrestlerItem>& before, const Ptr<WrestlerItem>& after, EvoSequenceMode mode);
    void CleanupAfterSequence() { mEvoSequenceActive = false; }
    void ForceStart();

    EvoSequenceMode CurrentEvoMode() const { return mCurrentEvoMode; }
    Ptr<Sprite> PosterSprite() const; // of the poster that is used up
    bool ShowingSkipAnimationPanel() const { return mCurrentEvoMode == EvoSequenceMode::FillUpHollowStar; }

    void OnSkipAnimation();
    void OnClickAdvance();

    void OnFirstFrame() override;

    EvoSequenceMode mCurrentEvoMode = EvoSequenceMode::Enhance;
    AnimSequenceMode currentAnimMode = AnimSequenceMode::Classic;
    bool mEvoSequenceActive = false; // no toasts meanwhile
    bool isStartFuncCalled = false;

    // Said by who pays, before the request
    bool isFuseByShard = false;
    Ptr<PosterData> convertShardPosterData; // turns into shards at the end; none when it is used up

    Ref<UITweenController> HideStartBannerTween; // the hub plays it itself after a fusion
    Ref<Transform> FlyingTokenParent;
};
