#pragma once
#include "engine/scene/Component.h"
#include "ui/EventDelegate.h"

class AudioSource;
class UISpawnVFXOnClick;
class UITweener;

// Plays all tweens of its object as one, with its sounds and effects, and says when the longest has finished.
//
//     showTween->PlayWithCallback(Bind(this, &BagScreen::OnShown));
//
// A play that never ends drops its callback: without a tween that ends and has a target, on an object that is off, or cut
// short. Who must hear of that too passes a Completion.
class UITweenController : public Component {
    COMPONENT(UITweenController, Component)
public:
    void Play() { Play(true); }
    void Play(bool playSounds) { PlayWithCallback(nullptr, playSounds); }
    void PlayWithCallback(EventDelegate::Callback onFinished, bool playSounds = true)
    {
        PlayWithCallback(std::move(onFinished), playSounds, nullptr, {});
    }
    void PlayWithCallback(EventDelegate::Callback onFinished, bool playSounds, Callback<Any> callback, Any argument);
    void PlayWithCallbackAndParam(Callback<Any> onFinished, Any param, bool playSounds = true);
    void PlayWithNewStartTime(float newDelayTime); // the first tween moves after so many seconds

    void End();      // every tween jumps to its end
    void ForceEnd(); // the same without any callback
    void ForceEndDisableTargetObj();
    void StopAndReset(); // back to the values before the first play
    void ResetToBeginning();

    bool AnyTweenPlaying() const;
    void ReUpdateTweenStartTime(float newDelayTime);
    float SmallestRemainingTimeToStart() const; // 99999 when none waits
    const List<Ref<UITweener>>& Tweens() const { return mTweens; }
    float tweenFactor() const; // of the longest tween

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    bool DisableInput = true; // the input is locked while it plays
    bool EnableOnPlayIfDisabled = true;
    bool ResetOnPlay = false;
    bool DisableWhenFinished = false;
    bool AutoPlayOnEnable = false;
    Ref<UITweenController> TweenToCancel;
    List<Ref<UITweenController>> AdditionalTweensToCancel;
    List<EventDelegate> OnFinished; // of every play

private:
    void OnLongestTweenFinished();
    void OnLongestTweenSkipped();
    void DropCallbacks();
    void LockInput();
    void UnlockInput();

    List<Ref<UITweener>> mTweens;
    List<Ref<UISpawnVFXOnClick>> mVFXSpawns;
    List<Ref<AudioSource>> mAudioSources;
    Ref<UITweener> mLongestTween;
    EventDelegate::Callback mScriptSetCallback;
    Callback<Any> mCallback;
    Any mParam;
    int m_plays = 0; // begun so far; a callback may begin one
    bool didLockInput = false;
};
