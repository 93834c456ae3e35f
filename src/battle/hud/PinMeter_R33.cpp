#include "battle/hud/PinMeter_R33.h"

#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/PinMeterProgress_R33.h"
#include "battle/hud/PinMeterSlidingBar_R33.h"
#include "battle/hud/PinMeterTile_R33.h"
#include "engine/core/Format.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectTransform.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/TweenWidth.h"
#include "ui/tweens/UITweenController.h"

static constexpr float kSidePadding = 5;
static constexpr float kGone = -3.9f; // the mask's width when no tile is left to see
static constexpr double kBetweenTiles = 0.1, kAfterMove = 1, kPinSeconds = 1.5, kBetweenChecks = 0.01;
static constexpr double kExtraPowerSeconds = 2, kBetweenKickoutTiles = 0.015; // in real time

DESCRIBE(PinMeter_R33)
{
    FIELDS(pinMask, mBgBlue, mBgRed, mObjPinned, mBlueProgress, mRedProgress, mPinMeterTileTemplate, mPinMeterTileGridContainer,
        mScrollRect, mPinMeterSlidingBarScript, mSwitchPinnedTween, mSwitchPinnedLeftTween, mSwitchPinnedRightTween, mSuccessKickoutTween,
        mExtraPowerTween, mMaskPinBarSwitchPinnedTween, mMaskPinBarSuccessKickoutTween, mKickoutinRedGo, mKnockoutRedGo, mKickoutinBlueGo,
        mKnockoutBlueGo, mAudio_SFX_Msn_MainHide, mAudio_SFX_LPFinish, mAudio_SFX_BannerVS_06, mAudio_SFX_Cons_Fly_ogg,
        mAudio_SFX_EvolveStar)
}

float PinMeter_R33::GetMaskWidth() const { return mScrollRect ? mScrollRect->GetSize().x - 2 * kSidePadding : 0; }

void PinMeter_R33::OnCreated()
{
    Switch(mObjPinned, false);
    if (pinMask) pinMask->SetComponentEnabled(false);
    ResetGlow();
    if (!mPinMeterTileGridContainer || !mPinMeterTileTemplate) return;
    mPinMeterTileGridContainer->SetWidth(GetMaskWidth());
    for (int i = 0; i < PinMeterTilesCount; ++i) {
        const Ref<PinMeterTile_R33> tile = Instantiate(mPinMeterTileTemplate, mPinMeterTileGridContainer->GetObject());
        tile->GetObject().SetName(Format("PinMeterTile_{0}", i));
        mPinMeterTiles.Add(tile);
    }
    ShowColors();
}

void PinMeter_R33::ShowColors()
{
    for (int i = 0; i < mPinMeterTiles.Count(); ++i) {
        if (i < mCurrentPosition) mPinMeterTiles[size_t(i)]->SetBlue();
        else mPinMeterTiles[size_t(i)]->SetRed();
    }
}

// ---- The tug-of-war

void PinMeter_R33::Move(int position)
{
    if (position == mCurrentPosition) return;
    mIEMove.Stop();
    mIEMove = StartRoutine(Moving(std::clamp(position, 0, PinMeterTilesCount)));
}

Routine PinMeter_R33::Moving(int position)
{
    const bool goRight = mCurrentPosition < position;
    if (mPinMeterSlidingBarScript)
        mPinMeterSlidingBarScript->Setup(float(position) / PinMeterTilesCount, goRight, Bind(this, &PinMeter_R33::OnHandleMovedIn));
    if (!mPinMeterTiles.empty()) {
        for (int i = mCurrentPosition; i < position; ++i) mQueuePinMeterTween.push_back(mPinMeterTiles[size_t(i)]->GoBlueTween);
        for (int i = mCurrentPosition - 1; i >= position; --i) mQueuePinMeterTween.push_back(mPinMeterTiles[size_t(i)]->GoRedTween);
    }
    mCurrentPosition = position;

    if (mQueuePinMeterTween.size() < 2) co_await Seconds(kBetweenTiles);
    if (mPinMeterSlidingBarScript) mPinMeterSlidingBarScript->Play(true);
    while (!mQueuePinMeterTween.empty()) {
        PlayTween(mQueuePinMeterTween.front());
        mQueuePinMeterTween.pop_front();
        co_await Seconds(kBetweenTiles);
    }
    co_await Seconds(kAfterMove);
    ShowColors(); // several moves in a row may have turned tiles to and fro
}

void PinMeter_R33::OnHandleMovedIn(int tile, bool goRight)
{
    if (tile < 0 || tile >= mPinMeterTiles.Count()) return;
    std::set<int>& glowing = goRight ? markPlayingBlue : markPlayingRed;
    std::set<int>& others = goRight ? markPlayingRed : markPlayingBlue;
    if (!glowing.insert(tile).second) return;
    others.erase(tile);
    if (goRight) mPinMeterTiles[size_t(tile)]->PlayGlowBlue();
    else mPinMeterTiles[size_t(tile)]->PlayGlowRed();
}

void PinMeter_R33::ResetGlow()
{
    markPlayingBlue.clear();
    markPlayingRed.clear();
    for (int i = 0; i < PinMeterTilesCount; ++i) (i < PinMeterTilesCount / 2 ? markPlayingBlue : markPlayingRed).insert(i);
}

// ---- The pin

void PinMeter_R33::Pin(int playerIndex, int gemCount)
{
    mIEPin.Stop();
    mIEPin = StartRoutine(Pinning(playerIndex, gemCount));
}

Routine PinMeter_R33::Pinning(int playerIndex, int gemCount)
{
    while (mIEMove) co_await Seconds(kBetweenChecks);
    const Ref<PinMeterProgress_R33> gauge = playerIndex ? mRedProgress : mBlueProgress;
    if (gauge) gauge->Init(gemCount);
    PlayTween(playerIndex ? mSwitchPinnedRightTween : mSwitchPinnedLeftTween);

    if (pinMask) pinMask->SetComponentEnabled(true);
    if (mMaskPinBarSwitchPinnedTween) {
        mMaskPinBarSwitchPinnedTween->from = GetMaskWidth();
        mMaskPinBarSwitchPinnedTween->to = kGone;
    }
    PlayTween(mSwitchPinnedTween);
    if (mPinMeterSlidingBarScript) mPinMeterSlidingBarScript->Hide();
    Switch(mBgBlue, playerIndex == 0);
    Switch(mBgRed, playerIndex == 1);
    co_await Seconds(kPinSeconds);
    ShouldShowRefs = true;
}

void PinMeter_R33::OnPinningEvent(int playerIndex, int gemsLeft, int total)
{
    if (const Ref<PinMeterProgress_R33> gauge = playerIndex ? mRedProgress : mBlueProgress) gauge->Play(gemsLeft, total);
}

void PinMeter_R33::OnPlayerHPChange(int playerIndex, int healthAndShield)
{
    if (playerIndex != 0 && playerIndex != 1) return;
    Switch(playerIndex ? mKickoutinRedGo : mKickoutinBlueGo, healthAndShield != 0);
    Switch(playerIndex ? mKnockoutRedGo : mKnockoutBlueGo, healthAndShield == 0);
}

// ---- The kick-out

void PinMeter_R33::OnKickoutEvent(int playerIndex, bool extraPower)
{
    ShouldShowRefs = false;
    mIEOnKickoutEvent.Stop();
    mIEOnKickoutEvent = StartRoutine(KickingOut(playerIndex, extraPower));
}

Routine PinMeter_R33::KickingOut(int playerIndex, bool extraPower)
{
    ResetPin();
    const bool isOwnPower = extraPower && playerIndex == 0;
    if (isOwnPower) {
        PlayTween(mExtraPowerTween);
        PlaySound(mAudio_SFX_EvolveStar);
        co_await RealSeconds(kExtraPowerSeconds);
    }
    PlaySound(mAudio_SFX_LPFinish);
    PlaySound(isOwnPower ? mAudio_SFX_BannerVS_06 : mAudio_SFX_Msn_MainHide);

    ResetGlow();
    Switch(mObjPinned, false);
    mCurrentPosition = PinMeterTilesCount / 2;
    if (mPinMeterSlidingBarScript) {
        mPinMeterSlidingBarScript->Setup(0.5f, true, nullptr);
        mPinMeterSlidingBarScript->Play(false);
        mPinMeterSlidingBarScript->Reset();
        mPinMeterSlidingBarScript->ShowHandle();
    }
    if (pinMask) pinMask->SetComponentEnabled(false);
    if (mMaskPinBarSuccessKickoutTween) mMaskPinBarSuccessKickoutTween->from = mMaskPinBarSuccessKickoutTween->to = GetMaskWidth();
    PlayTween(mSuccessKickoutTween);
    for (const Ref<PinMeterTile_R33>& tile : mPinMeterTiles) tile->DisableObjects();
    for (size_t i = 0; i < mPinMeterTiles.size() / 2; ++i) { // from both ends to the middle
        mPinMeterTiles[i]->KickoutOnBlue();
        mPinMeterTiles[mPinMeterTiles.size() - 1 - i]->KickoutOnRed();
        co_await RealSeconds(kBetweenKickoutTiles);
    }
    PlaySound(mAudio_SFX_Cons_Fly_ogg);
}

void PinMeter_R33::ResetPin()
{
    mIEPin.Stop();
    mIEMove.Stop();
    mQueuePinMeterTween.clear();
    for (const Ref<UITweenController>& tween : {mSwitchPinnedTween, mSwitchPinnedLeftTween, mSwitchPinnedRightTween})
        if (tween) tween->StopAndReset();
    Switch(mBgBlue, false);
    Switch(mBgRed, false);
    for (const Ref<PinMeterTile_R33>& tile : mPinMeterTiles) tile->StopTweenAndReset();
}

void PinMeter_R33::PlayAudioEvolveUIShow()
{
    if (BattleHudControllerUI_R50::Instance()) PlaySound(BattleHudControllerUI_R50::Instance()->evolveUIShowSound);
}
