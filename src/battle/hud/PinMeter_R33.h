#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

#include <deque>
#include <set>

class AudioClip;
class Mask;
class PinMeterProgress_R33;
class PinMeterSlidingBar_R33;
class PinMeterTile_R33;
class RectTransform;
class TweenWidth;
class UITweenController;

// The pin bar as players see it: 22 tiles, blue left of the handle and red right of it. While somebody is pinned it is one gauge,
// which that side empties to kick out. Positions are those of the handle: 0 is the left end, 22 the right one.
class PinMeter_R33 : public Component {
    COMPONENT(PinMeter_R33, Component)
public:
    static constexpr int PinMeterTilesCount = 22;

    void Move(int position);
    void Pin(int playerIndex, int gemCount);
    void OnPinningEvent(int playerIndex, int gemsLeft, int total);
    void OnKickoutEvent(int playerIndex, bool extraPower);
    void OnPlayerHPChange(int playerIndex, int healthAndShield);
    void PlayAudioEvolveUIShow();

    void OnCreated() override;

    Ref<Mask> pinMask; // over the tiles, while they give way to the gauge
    Ref<SceneObject> mBgBlue, mBgRed, mObjPinned;
    Ref<PinMeterProgress_R33> mBlueProgress, mRedProgress;
    Ref<PinMeterTile_R33> mPinMeterTileTemplate;
    Ref<RectTransform> mPinMeterTileGridContainer, mScrollRect;
    Ref<PinMeterSlidingBar_R33> mPinMeterSlidingBarScript;
    Ref<UITweenController> mSwitchPinnedTween, mSwitchPinnedLeftTween, mSwitchPinnedRightTween, mSuccessKickoutTween, mExtraPowerTween;
    Ref<TweenWidth> mMaskPinBarSwitchPinnedTween, mMaskPinBarSuccessKickoutTween;
    Ref<SceneObject> mKickoutinRedGo, mKnockoutRedGo, mKickoutinBlueGo, mKnockoutBlueGo; // what the gauge says
    Ptr<AudioClip> mAudio_SFX_Msn_MainHide, mAudio_SFX_LPFinish, mAudio_SFX_BannerVS_06, mAudio_SFX_Cons_Fly_ogg, mAudio_SFX_EvolveStar;

    bool ShouldShowRefs = false; // the pin is on
    List<Ref<PinMeterTile_R33>> mPinMeterTiles;
    int mCurrentPosition = PinMeterTilesCount / 2;

private:
    Routine Moving(int position);
    Routine Pinning(int playerIndex, int gemCount);
    Routine KickingOut(int playerIndex, bool extraPower);
    void OnHandleMovedIn(int tile, bool goRight);
    void ResetPin();
    void ResetGlow();
    void ShowColors();
    float GetMaskWidth() const;

    std::deque<Ref<UITweenController>> mQueuePinMeterTween; // of tiles that have yet to turn
    std::set<int> markPlayingBlue, markPlayingRed;          // tiles that glow in that colour, or have done so last
    RoutineHandle mIEMove, mIEOnKickoutEvent, mIEPin;
};
