#include "gacha/opening/CardPackController.h"

#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Guard.h"
#include "engine/input/Input.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "gacha/opening/GachaClickArea.h"
#include "gacha/opening/GachaSequenceController.h"
#include "gacha/opening/GuideTextController.h"
#include "gacha/opening/RevealRewardEntryController.h"
#include "gacha/opening/StarBoxViewController.h"
#include "gacha/opening/TopScrollBarController.h"
#include "items/RewardEntry.h"
#include "superstars/recruit/MusicDucking.h"
#include "superstars/recruit/WrestlerRecruitDisplayController.h"
#include "superstars/recruit/WrestlerRecruitSceneLoader.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialState.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"

// Seconds
static constexpr float MAX_TIMEOUT = 2, MAX_AUTOMATICALLY_REVEAL_TIMEOUT = 2;
static constexpr float kLockOfSmallRewards = 2.3f, kUntilRevealEffect = 2.5f, kUntilAfterEffect = 1.3f, kRevealDelay = 0.25f;

static constexpr Vector3 kRevealedCard{0, 0, -0.015f}, kRevealedPackage{1.3f, 1.3f, 1};

// What lights each star, and how many taps it needs since the package was shown.
static constexpr struct {
    CardPackageState state;
    int taps;
} kStars[] = {{CardPackageState::IDLE, 0}, {CardPackageState::WILL_CRACK_AND_SHAKE_3, 1}, {CardPackageState::WILL_CRACK_AND_SHAKE_6, 4},
    {CardPackageState::WILL_CRACK_AND_SHAKE_9, 8}, {CardPackageState::WILL_CRACK_AND_SHAKE_12, 12},
    {CardPackageState::WILL_CRACK_AND_SHAKE_15, 14}, {CardPackageState::WILL_CRACK_AND_SHAKE_18, 17}};

DESCRIBE(CardPackController)
{
    TEMPLATE("Prefabs/Opening/Package");
    FIELDS(isTesting, packageAnimator, RevealRewardItemController, CardPackage, CardCanvasGroup)
    OPTIONAL_FIELDS(CardPieces, allCardpackageEffect, effectsToHide, CardRevealEffects)
    OPTIONAL_FIELDS(
        DestinationOneStar, DestinationTwoStar, DestinationThreeStar, DestinationFourStar, DestinationFiveStar, DestinationSixStar)
    OPTIONAL_FIELDS(skinGlowEffect, Card1StarGlowEffect)
    FIELDS(Reveal1StarCard, Reveal2StarCard, Reveal3StarCard, CardStampOnScreen, CardPackageExpanded, CardPackageExpanding)
    OPERATIONS(CardPackageAnimationStateChange, CardRevealAndHitScreen)
}
DESCRIBE(CardPackController::CardRevealEffect)
{
    FIELDS(StarAmount)
    OPTIONAL_FIELDS(RevealEffect, AfterRevealEffect)
}

// All hear it before this returns. One that fails does not keep the others from hearing.
template <class... A>
void CardPackController::Notify(void (ICardPackageObserver::*news)(CardPackController&, A...), A... arguments)
{
    const List<Ref<ICardPackageObserver>> told = observers;
    for (const Ref<ICardPackageObserver>& observer : told)
        if (observer) Guarded("an observer of a package", [&] { ((*observer).*news)(*this, arguments...); });
}

// ---- Before the first tap

void CardPackController::Populate(const RewardItem& reward, OpenGachaMode mode)
{
    GachaMode = mode;
    CurrentRewardItem = reward;
    CurrentRewardEntry = reward.MainRewardEntry;
    if (RevealRewardItemController) RevealRewardItemController->Populate(this, reward);
    isAutomaticallyReveal = false;
    IsDoneRevealSuperStar = false;
    isRevealCardPackageImmediately = false;
}

void CardPackController::OnCreated()
{
    if (const Ref<CardPackController> before = Instance(); before && before != this) before->Destroy(); // it is on its way out
    Singleton::OnCreated();
    topScrollBarController = TopScrollBarController::Instance();
    mCurrentTimeOut = MAX_TIMEOUT;
    mCurrentAutomaticallyRevealTimeOut = MAX_AUTOMATICALLY_REVEAL_TIMEOUT;
}

void CardPackController::OnFirstFrame()
{
    const Ptr<WrestlerData> recruit = CurrentRewardEntry ? CurrentRewardEntry->GetRecruit() : nullptr;
    if (isTesting) {
        if (topScrollBarController) Subscribe(topScrollBarController);
        if (const Ref<StarBoxViewController>& stars = StarBoxViewController::Instance()) Subscribe(stars);
        if (const Ref<GachaClickArea>& area = GachaClickArea::Instance()) area->Subscribe(this);
        timeOutDelegate = GuideTextController::Instance();
        SetStars(3);
    } else {
        isRevealSuperStar = bool(recruit);
        SetStars(recruit ? CurrentRewardEntry->ItemRewarded->Rarity : 1);
    }
    if (packageAnimator)
        packageAnimator->SetBool("reveal_normal", mTotalStarAmount > 1 && CurrentRewardItem.CanShowRecruitSuperStarAnimation);
    CurrentCardRevealEffect = CardRevealEffects.Find([&](const CardRevealEffect& each) { return each.StarAmount == mTotalStarAmount; });
    Notify(&ICardPackageObserver::DidLoadCardPackageData);
    if (timeOutDelegate) timeOutDelegate->InitGuideText();
}

// Stars beyond the tables would never let the package burst.
void CardPackController::SetStars(int stars)
{
    mTotalStarAmount = std::clamp(stars, 1, kMaxStars);
    if (packageAnimator) packageAnimator->SetInt("star_amount", mTotalStarAmount);
}

const List<Ref<SceneObject>>& CardPackController::DestinationStars(int stars) const
{
    static const List<Ref<SceneObject>> none;
    const List<Ref<SceneObject>>* const places[] = {&none, &DestinationOneStar, &DestinationTwoStar, &DestinationThreeStar,
        &DestinationFourStar, &DestinationFiveStar, &DestinationSixStar};
    return stars > 0 && stars <= kMaxStars ? *places[stars] : none;
}

bool CardPackController::IsRevealNewSuperStar() const
{
    return CurrentRewardEntry && CurrentRewardEntry->GetItemType() == InventoryItemType::Poster &&
           !CurrentRewardItem.IsDuplicatedMainRewardEntry;
}

// ---- Tapping

void CardPackController::OnClickGacha()
{
    PlaySound(CardPackageExpanding);
    const bool isLoading = topScrollBarController && !topScrollBarController->isLoadDone;
    if (!packageAnimator || isAutomaticallyReveal || isLoading || isPlayingPreviewRecruit || disableClickForAnim || isLockGachaInput ||
        IsDoneRevealSuperStar)
        return;
    if (!packageAnimator->IsComponentEnabled()) return packageAnimator->SetComponentEnabled(true);
    SetCurrentTaps(mCurrentTaps + 1);
    mCurrentTimeOut = MAX_TIMEOUT;
    SetTimeOut(false);
    TapFirstTime = false;
}

// The animator gets every count, this only those up to the last star.
void CardPackController::SetCurrentTaps(int taps)
{
    if (packageAnimator) packageAnimator->SetInt("tap_amount", taps);
    if (timeOutDelegate) timeOutDelegate->OnHideGuideText();
    if (taps < 0 || taps > kStars[mTotalStarAmount].taps) return;
    mCurrentAutomaticallyRevealTimeOut = MAX_AUTOMATICALLY_REVEAL_TIMEOUT;
    if (std::exchange(mCurrentTaps, taps) != taps) Notify(&ICardPackageObserver::DidChangeTheAmountOfTaps);
}

// Whoever pauses starts again from the last star.
void CardPackController::SetTimeOut(bool isTimeOut)
{
    mIsTimeOut = isTimeOut;
    if (packageAnimator) packageAnimator->SetBool("timeout", isTimeOut);
    if (!isTimeOut || isAutomaticallyReveal || IsDoneRevealSuperStar) return;
    SetCurrentTaps(kStars[mCurrentReavealStarAmount].taps);
    if (timeOutDelegate) timeOutDelegate->OnShowGuideText(TapFirstTime, IsDoneRevealSuperStar);
}

void CardPackController::OnFrame()
{
    const float passed = Clock::GameDelta();
    if (!isAutomaticallyReveal && !IsDoneRevealSuperStar && !mIsTimeOut) {
        mCurrentTimeOut -= passed;
        if (mCurrentTimeOut <= 0) SetTimeOut(true);
    }
    const bool isLoaded = !topScrollBarController || topScrollBarController->isLoadDone;
    if (isLoaded && !IsAutomaticallyRevealCardPackageTimeOut) {
        mCurrentAutomaticallyRevealTimeOut -= passed;
        if (mCurrentAutomaticallyRevealTimeOut <= 0 && !IsDoneRevealSuperStar) RevealAutomatically();
    }
    if (isLoaded) LookForTapAfterLastStar();
}

void CardPackController::RevealAutomatically()
{
    IsAutomaticallyRevealCardPackageTimeOut = true;
    const Ref<TutorialController>& tutorial = TutorialController::Instance();
    if (tutorial && TutorialController::IsInFirstSteps() && !tutorial->IsBlockComplete("Backstage3_r6") &&
        tutorial->IsStateActiveAndNotPassed("Backstage3_QuestGachaTapBox")) {
        TutorialController::GetActiveState()->Completed = true;
        tutorial->PassCurrentState();
    }
    isAutomaticallyReveal = true;
    SetTimeOut(false);
    SetCurrentTaps(kStars[mTotalStarAmount].taps + 1); // one more than counts: the animator goes on to the burst
}

// ---- What the animator reports

void CardPackController::CardPackageAnimationStateChange(int state)
{
    const CardPackageState entered = CardPackageState(state);
    if (entered == kStars[mTotalStarAmount].state && !IsDoneRevealSuperStar) OnLastStar();
    for (int stars = 1; stars <= kMaxStars; stars++) {
        if (kStars[stars].state != entered) continue;
        mCurrentReavealStarAmount = stars;
        if (std::exchange(mPreviousStarAmount, stars) != stars) Notify(&ICardPackageObserver::DidChangeTheAmountOfActivedStars);
    }
    const bool isRepeated = std::exchange(m_state, entered) == entered; // a movement that loops reports each time
    if (entered == CardPackageState::IDLE && !isRepeated) Notify(&ICardPackageObserver::OnCardPackageIdle);
    if (entered == CardPackageState::REVEAL) {
        StartRoutine(ShowRevealEffects());
        Notify(&ICardPackageObserver::RevealCardPackage);
    }
    if (entered == CardPackageState::DID_REVEAL) ShowExtraInformation(false);
}

void CardPackController::OnLastStar()
{
    IsDoneRevealSuperStar = true;
    PlaySound(CardPackageExpanded);
    isLockGachaInput = true;
    if (mTotalStarAmount < 3) StartRoutine(UnlockLater());
    Notify(&ICardPackageObserver::WillRevealCardPackage);
}

Routine CardPackController::UnlockLater()
{
    co_await RealSeconds(kLockOfSmallRewards);
    isLockGachaInput = false;
}

Routine CardPackController::ShowRevealEffects()
{
    if (mTotalStarAmount > 1 && CurrentRewardItem.CanShowRecruitSuperStarAnimation) {
        co_await Seconds(kUntilRevealEffect);
        if (!isRevealCardPackageImmediately) Switch(CurrentCardRevealEffect.RevealEffect, true);
    } else {
        co_await Seconds(kUntilAfterEffect);
    }
    if (isRevealCardPackageImmediately) co_return;
    ShowAfterEffects();
    isLockGachaInput = false;
}

void CardPackController::ShowAfterEffects()
{
    Switch(CurrentCardRevealEffect.AfterRevealEffect, true);
    const bool isSkin = CurrentRewardEntry && CurrentRewardEntry->GetItemType() == InventoryItemType::Skin;
    Switch(isSkin ? skinGlowEffect : Card1StarGlowEffect, true);
}

void CardPackController::CardRevealAndHitScreen()
{
    PlaySound(CardStampOnScreen);
    const Ptr<AudioClip> sounds[] = {nullptr, Reveal1StarCard, Reveal2StarCard, Reveal3StarCard};
    if (mTotalStarAmount <= 3) PlaySound(sounds[mTotalStarAmount]);
}

// ---- What was in it

void CardPackController::ShowExtraInformation(bool isClickSkipBtn)
{
    doneRevealItem = false;
    if (IsRevealNewSuperStar()) {
        if (!CurrentRewardItem.CanShowRecruitSuperStarAnimation) return OnRecruited(/*isSkipped=*/true);
        Notify(&ICardPackageObserver::DidRevealExtraInformation, true);
        return StartRecruit();
    }
    if (DidSkipExtraAnimation) return;
    DidManualRevealFinal = true;
    RevealEntry(kRevealDelay, /*isForced=*/false, isClickSkipBtn);
}

void CardPackController::RevealEntry(float delay, bool isForced, bool isClickSkipBtn)
{
    const auto done = [](CardPackController& self) {
        if (std::exchange(self.doneRevealItem, true)) return;
        self.Notify(&ICardPackageObserver::DidRevealExtraInformation, false);
    };
    if (RevealRewardItemController) RevealRewardItemController->Play(Bind(this, done), delay, isForced, isClickSkipBtn);
    else done(*this);
}

// The new superstar enters. Whatever becomes of his entrance, the opening goes on after it.
void CardPackController::StartRecruit()
{
    isPlayingPreviewRecruit = true;
    const auto finish = [](bool isSkipped) { return [isSkipped](CardPackController& self) { self.OnRecruited(isSkipped); }; };
    m_recruitDisplay = WrestlerRecruitDisplayController::Instance();
    if (m_recruitDisplay) {
        m_recruitDisplay->completeCallback = Bind(this, finish(false));
        m_recruitDisplay->skipCallback = Bind(this, finish(true));
    }
    // The display tells first how it was left; this is for the case that it never came.
    const auto leave = [](CardPackController& self) { self.StartRoutine(self.FinishRecruitLater()); };
    WrestlerRecruitSceneLoader::Reveal(CurrentRewardEntry->ItemRewarded->Poster, /*isTriggerFromOpenGacha=*/true, Bind(this, leave));
}

Routine CardPackController::FinishRecruitLater()
{
    co_await NextFrame();
    if (isPlayingPreviewRecruit) OnRecruited(/*isSkipped=*/true);
}

void CardPackController::OnRecruited(bool isSkipped)
{
    isPlayingPreviewRecruit = false;
    DidManualRevealFinal = DidSkipExtraAnimation = true;
    MusicDucking::Lower(1); // his own music has ended, and the opening goes on
    if (isSkipped) Notify(&ICardPackageObserver::DidRevealExtraInformation, false);
    else RevealEntry(0, /*isForced=*/false, /*isClickSkipBtn=*/false);
    GachaSequenceController::ActiveGachaPanels(false);
    if (!NewbieModularFTUEController::IsModularFTUECompleted() && NewbieModularFTUEController::HasInstance())
        NewbieModularFTUEController::Instance()->CallModularFTUEAction(ModularFTUEAction::onWrestlerRecruitFinish, "");
}

// ---- Taps after the last star, anywhere on the screen

void CardPackController::LookForTapAfterLastStar()
{
    if (!packageAnimator || isAutomaticallyReveal || disableClickForAnim || isLockGachaInput || !IsDoneRevealSuperStar ||
        isPlayingPreviewRecruit)
        return;
    const Touch* touch = Input::FindTouch(0);
    if (!touch || touch->phase != TouchPhase::Began) return;
    if (mTotalStarAmount < 3 && !std::exchange(DidManualRevealFinal, true)) return RevealCardPackageImmediately(false);
    if (!IsRevealNewSuperStar() && !std::exchange(DidSkipExtraAnimation, true)) SkipExtraInformation();
}

void CardPackController::RevealCardPackageImmediately(bool isClickSkipBtn)
{
    if (RevealRewardItemController) RevealRewardItemController->StopRoutines();
    isRevealCardPackageImmediately = true;
    for (const Ref<SceneObject>& piece : CardPieces) Switch(piece, false);
    if (packageAnimator) packageAnimator->SetComponentEnabled(false);
    if (CardCanvasGroup) {
        CardCanvasGroup->SetAlpha(1);
        CardCanvasGroup->GetTransform().SetLocalPosition(kRevealedCard);
    }
    if (CardPackage) {
        CardPackage->GetTransform().SetLocalRotation({});
        CardPackage->GetTransform().SetLocalScale(kRevealedPackage);
    }
    ShowAfterEffects();
    ShowExtraInformation(isClickSkipBtn);
    Notify(&ICardPackageObserver::DidRevealCardPackageImmediately);
}

void CardPackController::SkipExtraInformation()
{
    if (IsRevealNewSuperStar()) return;
    if (RevealRewardItemController) RevealRewardItemController->StopRoutines();
    if (!doneRevealItem) RevealEntry(kRevealDelay, /*isForced=*/true, /*isClickSkipBtn=*/false);
}

// ---- The end

void CardPackController::EnableSparkCardEffects(bool enabled)
{
    for (const Ref<SceneObject>& effect : effectsToHide) Switch(effect, enabled);
}

void CardPackController::DisableOnlyCardPackageEffect()
{
    for (const Ref<SceneObject>& effect : allCardpackageEffect) Switch(effect, false);
    observers.clear();
    if (packageAnimator) packageAnimator->SetComponentEnabled(false); // it would switch them on again in this frame
    DestroySoon(packageAnimator);
    DestroySoon(this);
}

void CardPackController::OnDestroyed()
{
    if (m_recruitDisplay) m_recruitDisplay->completeCallback = m_recruitDisplay->skipCallback = nullptr;
    Singleton::OnDestroyed();
}
