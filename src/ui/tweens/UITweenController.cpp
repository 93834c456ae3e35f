#include "ui/tweens/UITweenController.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/ui/RectTransform.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/effects/UISpawnVFXOnClick.h"
#include "ui/tweens/TweenActive.h"

static constexpr float kNoWait = 99999;

DESCRIBE(UITweenController)
{
    FIELDS(DisableInput, EnableOnPlayIfDisabled, ResetOnPlay, DisableWhenFinished, AutoPlayOnEnable, TweenToCancel, OnFinished)
    OPTIONAL_FIELDS(AdditionalTweensToCancel)
    HOLDS(mScriptSetCallback, mCallback, mParam)
}

// ---- Gathering

// Battles may run faster than real time, except for the first ones of a new player.
static bool FollowsBattleSpeed()
{
    return BattleConnectionManager_R50::HasInstance() && BattleConnectionManager_R50::IsInBattleScene() &&
           (!NewbieModularFTUEController::HasInstance() || NewbieModularFTUEController::IsModularFTUECompleted());
}

// When the object is first on or when it is first played, whichever comes sooner.
void UITweenController::OnCreated()
{
    if (!mTweens.empty()) return;
    mTweens = GetComponents<UITweener>();
    mVFXSpawns = GetComponents<UISpawnVFXOnClick>();
    mAudioSources = GetComponents<AudioSource>();
    const bool followsBattleSpeed = FollowsBattleSpeed();
    float longest = 0;
    for (const Ref<UITweener>& tween : mTweens) {
        tween->OnCreated(); // finds its target; its own first moment may come only now
        if (followsBattleSpeed) tween->ignoreTimeScale = false;
        tween->onFinished.clear();
        if (!tween->target)
            LogWarning(std::string(tween->GetClass().Name()) + " on " + GetObject().GetName() + " has no target, so it never plays");
        if (tween->target && tween->style == UITweener::Style::Once) {
            if (const float end = tween->delay + tween->duration; !mLongestTween || end >= longest) {
                mLongestTween = tween;
                longest = end;
            }
            if (DisableWhenFinished || tween->disableWhenFinished) tween->AddOnFinished(Bind(tween.get(), &UITweener::DisableParentObject));
        }
        tween->SetComponentEnabled(false);
    }
    if (!mLongestTween) return;
    mLongestTween->AddOnFinished(Bind(this, &UITweenController::OnLongestTweenFinished));
    mLongestTween->onSkipped = Bind(this, &UITweenController::OnLongestTweenSkipped);
}

// ---- Playing

void UITweenController::PlayWithCallback(EventDelegate::Callback onFinished, bool playSounds, Callback<Any> callback, Any argument)
{
    if (mTweens.empty()) OnCreated();
    End();
    ++m_plays;
    mScriptSetCallback = std::move(onFinished);
    mCallback = std::move(callback);
    mParam = std::move(argument);
    // Only the end of the longest tween unlocks, so there is no lock unless that tween will run.
    const bool locks = DisableInput && mLongestTween && GetObject().IsActive() &&
                       (EnableOnPlayIfDisabled || mLongestTween->target->GetObject().IsActiveItself());
    if (locks) LockInput();

    if (TweenToCancel) TweenToCancel->End();
    for (const Ref<UITweenController>& other : AdditionalTweensToCancel)
        if (other) other->End();
    if (playSounds && ZQXSoundPlayer::HasInstance())
        for (const Ref<AudioSource>& source : mAudioSources)
            if (source) ZQXSoundPlayer::Instance()->Play(source->clip, false);

    for (size_t i = 0; i < mTweens.size(); ++i) { // a callback may play this again
        const Ref<UITweener> tween = mTweens[i];
        if (!tween || !tween->target) continue;
        SceneObject& shown = tween->target->GetObject();
        const bool isSwitch = dynamic_cast<TweenActive*>(tween.get());
        if (!shown.IsActiveItself() && EnableOnPlayIfDisabled && !isSwitch) shown.SetActive(true);
        if (!shown.IsActiveItself() && !isSwitch) continue;
        if (ResetOnPlay) tween->ResetToZero(); // without it, what stands at its end stays there
        tween->Play(true);
    }
    if (!mLongestTween || !mLongestTween->IsComponentRunning()) DropCallbacks();
    for (const Ref<UISpawnVFXOnClick>& effect : mVFXSpawns)
        if (effect) effect->Trigger();
}

void UITweenController::PlayWithCallbackAndParam(Callback<Any> onFinished, Any param, bool playSounds)
{
    PlayWithCallback(nullptr, playSounds, std::move(onFinished), std::move(param));
}

void UITweenController::PlayWithNewStartTime(float newDelayTime)
{
    Play();
    ReUpdateTweenStartTime(newDelayTime);
}

void UITweenController::OnLongestTweenFinished()
{
    if (DisableInput) UnlockInput();
    // Taken first: a callback may start the next play, which brings its own.
    const EventDelegate::Callback done = std::exchange(mScriptSetCallback, nullptr);
    const Callback<Any> callback = std::exchange(mCallback, nullptr);
    const Any param = std::exchange(mParam, {});
    EventDelegate::Execute(OnFinished);
    done();
    callback(param);
}

// It has ended within the callbacks of another tween, where it runs none of its own.
void UITweenController::OnLongestTweenSkipped()
{
    UnlockInput();
    DropCallbacks();
}

void UITweenController::DropCallbacks()
{
    mScriptSetCallback = nullptr;
    mCallback = nullptr;
    mParam = {};
}

// ---- Ending

template <class F>
static void ForEach(const List<Ref<UITweener>>& tweens, F&& call)
{
    for (size_t i = 0; i < tweens.size(); ++i)
        if (const Ref<UITweener> tween = tweens[i]) call(*tween);
}

// A tween that is ended in the frame of its last step shows its end without calling anybody.
void UITweenController::End()
{
    const int play = m_plays;
    ForEach(mTweens, [](UITweener& tween) {
        tween.End();
        tween.SetComponentEnabled(false);
    });
    UnlockInput();
    if (play == m_plays) DropCallbacks();
}

void UITweenController::ForceEnd()
{
    ForEach(mTweens, [](UITweener& tween) {
        tween.Sample(1, true);
        tween.SetComponentEnabled(false);
    });
    UnlockInput();
    DropCallbacks();
}

void UITweenController::ForceEndDisableTargetObj()
{
    ForEach(mTweens, [this](UITweener& tween) {
        tween.Sample(1, true);
        if (DisableWhenFinished || tween.disableWhenFinished) tween.DisableParentObject();
        tween.SetComponentEnabled(false);
    });
    UnlockInput();
    DropCallbacks();
}

void UITweenController::StopAndReset()
{
    const int play = m_plays;
    ForEach(mTweens, [](UITweener& tween) {
        tween.End();
        tween.RestorePrevious();
        tween.SetComponentEnabled(false);
    });
    UnlockInput();
    if (play == m_plays) DropCallbacks();
}

void UITweenController::ResetToBeginning()
{
    ForEach(mTweens, [](UITweener& tween) { tween.ResetToBeginning(); });
    UnlockInput();
}

// ---- Asking and shifting

bool UITweenController::AnyTweenPlaying() const
{
    return mTweens.Any([](const Ref<UITweener>& tween) { return tween && tween->IsComponentEnabled(); });
}

float UITweenController::SmallestRemainingTimeToStart() const
{
    float smallest = kNoWait;
    for (const Ref<UITweener>& tween : mTweens)
        if (tween && tween->IsComponentEnabled()) smallest = std::min(smallest, tween->RemainingTimeToStart());
    return smallest;
}

void UITweenController::ReUpdateTweenStartTime(float newDelayTime)
{
    const float smallest = SmallestRemainingTimeToStart();
    if (smallest >= kNoWait) return;
    for (const Ref<UITweener>& tween : mTweens)
        if (tween && tween->IsComponentEnabled()) tween->UpdateStartTime(smallest, newDelayTime);
}

float UITweenController::tweenFactor() const { return mLongestTween ? mLongestTween->tweenFactor() : 0; }

// ---- Life and lock

void UITweenController::OnEnabled()
{
    if (AutoPlayOnEnable) Play();
}

void UITweenController::OnDisabled() { UnlockInput(); }
void UITweenController::OnDestroyed() { UnlockInput(); }

void UITweenController::LockInput()
{
    if (didLockInput) return;
    const int before = InputLock::lockInputCount();
    InputLock::Lock();
    didLockInput = InputLock::lockInputCount() > before; // while a battle plays its steps, locks don't count
}

// Forced, because a plain unlock is ignored while a battle plays a step, and one may have begun since the lock was taken.
void UITweenController::UnlockInput()
{
    if (std::exchange(didLockInput, false)) InputLock::Unlock(true);
}
