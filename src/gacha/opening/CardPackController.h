#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"
#include "gacha/opening/CardPackage.h"
#include "gacha/RewardItem.h"

#include <optional>

class Animator;
class AudioClip;
class CanvasGroup;
class RevealRewardEntryController;
class TopScrollBarController;
class WrestlerRecruitDisplayController;

// Where a package's animator is, as its clips report. There are 18 cracks, and every third one lights a star.
ENUM(CardPackageState, IDLE = 0, WILL_CRACK_AND_SHAKE_1, CRACK_AND_SHAKE_1, DID_CRACK_AND_SHAKE_1, WILL_CRACK_AND_SHAKE_2,
    CRACK_AND_SHAKE_2, DID_CRACK_AND_SHAKE_2, WILL_CRACK_AND_SHAKE_3, CRACK_AND_SHAKE_3, DID_CRACK_AND_SHAKE_3, WILL_CRACK_AND_SHAKE_4,
    CRACK_AND_SHAKE_4, DID_CRACK_AND_SHAKE_4, WILL_CRACK_AND_SHAKE_5, CRACK_AND_SHAKE_5, DID_CRACK_AND_SHAKE_5, WILL_CRACK_AND_SHAKE_6,
    CRACK_AND_SHAKE_6, DID_CRACK_AND_SHAKE_6, WILL_CRACK_AND_SHAKE_7, CRACK_AND_SHAKE_7, DID_CRACK_AND_SHAKE_7, WILL_CRACK_AND_SHAKE_8,
    CRACK_AND_SHAKE_8, DID_CRACK_AND_SHAKE_8, WILL_CRACK_AND_SHAKE_9, CRACK_AND_SHAKE_9, DID_CRACK_AND_SHAKE_9, WILL_REVEAL, REVEAL,
    DID_REVEAL, WILL_CRACK_AND_SHAKE_10, CRACK_AND_SHAKE_10, DID_CRACK_AND_SHAKE_10, WILL_CRACK_AND_SHAKE_11, CRACK_AND_SHAKE_11,
    DID_CRACK_AND_SHAKE_11, WILL_CRACK_AND_SHAKE_12, CRACK_AND_SHAKE_12, DID_CRACK_AND_SHAKE_12, WILL_CRACK_AND_SHAKE_13,
    CRACK_AND_SHAKE_13, DID_CRACK_AND_SHAKE_13, WILL_CRACK_AND_SHAKE_14, CRACK_AND_SHAKE_14, DID_CRACK_AND_SHAKE_14,
    WILL_CRACK_AND_SHAKE_15, CRACK_AND_SHAKE_15, DID_CRACK_AND_SHAKE_15, WILL_CRACK_AND_SHAKE_16, CRACK_AND_SHAKE_16,
    DID_CRACK_AND_SHAKE_16, WILL_CRACK_AND_SHAKE_17, CRACK_AND_SHAKE_17, DID_CRACK_AND_SHAKE_17, WILL_CRACK_AND_SHAKE_18,
    CRACK_AND_SHAKE_18, DID_CRACK_AND_SHAKE_18)

// The package that the player taps open. Each tap cracks it, stars light up at fixed counts of taps, and with the last one it
// bursts: then the card shows what was in it. Who pauses gets a hint, then it opens by itself.
//
// Its animator leads: the clips report each state, and when the card hits the screen.
class CardPackController : public Singleton<CardPackController>, public GachaClickAreaObserver {
    COMPONENT(CardPackController, Singleton<CardPackController>)
public:
    static constexpr int kMaxStars = 6;

    struct CardRevealEffect {
        RECORD(CardRevealEffect)
        int StarAmount = 0;
        Ref<SceneObject> RevealEffect, AfterRevealEffect; // as it bursts; stays behind the card
    };

    void Populate(const RewardItem& reward, OpenGachaMode mode); // before its first frame
    void Subscribe(const Ref<ICardPackageObserver>& observer) { observers.Add(observer); }
    void Unsubscribe(const Ref<ICardPackageObserver>& observer) { observers.Remove(observer); }

    void OnClickGacha() override;
    void RevealCardPackageImmediately(bool isClickSkipBtn);
    void SkipExtraInformation();         // it stands there at once
    void DisableOnlyCardPackageEffect(); // the card stays, without anything that moves
    void EnableSparkCardEffects(bool enabled);

    // By the animator's clips
    void CardPackageAnimationStateChange(int state);
    void CardRevealAndHitScreen();

    int TotalStarAmount() const { return mTotalStarAmount; }
    int CurrentReavealStarAmount() const { return mCurrentReavealStarAmount; } // lit so far
    int CurrentTaps() const { return mCurrentTaps; }
    bool IsTimeOut() const { return mIsTimeOut; } // the hint is showing
    bool IsRevealNewSuperStar() const;
    const List<Ref<SceneObject>>& DestinationStars(int stars) const; // where the stars sit on the package; none for other counts

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override;

    RewardItem CurrentRewardItem;
    Ptr<RewardEntry> CurrentRewardEntry; // its main one
    OpenGachaMode GachaMode = OpenGachaMode::X1;
    Ref<ITimeOutDelegate> timeOutDelegate;
    bool IsDoneRevealSuperStar = false; // the last star is lit, whatever the reward
    bool isRevealSuperStar = false;     // it recruits one
    bool isRevealCardPackageImmediately = false;
    bool disableClickForAnim = false; // set by whoever plays something on the card that a tap would spoil

    // ---- Template
    bool isTesting = true; // tries itself out, with three stars
    Ref<Animator> packageAnimator;
    Ref<RevealRewardEntryController> RevealRewardItemController;
    Ref<SceneObject> CardPackage;
    Ref<CanvasGroup> CardCanvasGroup;
    List<Ref<SceneObject>> CardPieces, allCardpackageEffect, effectsToHide;
    List<CardRevealEffect> CardRevealEffects;
    List<Ref<SceneObject>> DestinationOneStar, DestinationTwoStar, DestinationThreeStar, DestinationFourStar, DestinationFiveStar,
        DestinationSixStar;
    Ref<SceneObject> skinGlowEffect, Card1StarGlowEffect;
    Ptr<AudioClip> Reveal1StarCard, Reveal2StarCard, Reveal3StarCard, CardStampOnScreen, CardPackageExpanded, CardPackageExpanding;

private:
    template <class... A>
    void Notify(void (ICardPackageObserver::*news)(CardPackController&, A...), A... arguments);
    void SetStars(int stars);
    void SetCurrentTaps(int taps);
    void SetTimeOut(bool isTimeOut);
    void RevealAutomatically();
    void OnLastStar();
    void LookForTapAfterLastStar();
    Routine UnlockLater();
    Routine ShowRevealEffects();
    void ShowAfterEffects();
    void ShowExtraInformation(bool isClickSkipBtn);
    void RevealEntry(float delay, bool isForced, bool isClickSkipBtn);
    void StartRecruit();
    Routine FinishRecruitLater();
    void OnRecruited(bool isSkipped);

    List<Ref<ICardPackageObserver>> observers;
    Ref<TopScrollBarController> topScrollBarController;
    Ref<WrestlerRecruitDisplayController> m_recruitDisplay;
    CardRevealEffect CurrentCardRevealEffect;
    std::optional<CardPackageState> m_state; // the animator's last report
    int mTotalStarAmount = 1, mCurrentReavealStarAmount = 0, mPreviousStarAmount = -1, mCurrentTaps = 0;
    float mCurrentTimeOut, mCurrentAutomaticallyRevealTimeOut;
    bool TapFirstTime = true, mIsTimeOut = false;
    bool IsAutomaticallyRevealCardPackageTimeOut = false, isAutomaticallyReveal = false;
    bool DidManualRevealFinal = false, DidSkipExtraAnimation = false;
    bool isPlayingPreviewRecruit = false, isLockGachaInput = false, doneRevealItem = false;
};
