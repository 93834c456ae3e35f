#include "battle/hud/PinMeterSlidingBar_R33.h"

#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/PinMeter_R33.h"
#include "engine/ui/RectTransform.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/TweenPosition.h"
#include "ui/tweens/TweenRotation.h"
#include "ui/tweens/UITweenController.h"

static constexpr float kRotateAngle = 15;
static constexpr int kSliceCount = 3; // of a tile; only the middle one counts as being in it
static constexpr int kTiles = PinMeter_R33::PinMeterTilesCount;

DESCRIBE(PinMeterSlidingBar_R33)
{
    FIELDS(mGoRightHandleTween, mJumpAndRotateTween, mHideHandleTween, mShowHandleTween, mRectSlidingArea, mRectImageHandle,
        mRectLightingHandle)
}

float PinMeterSlidingBar_R33::GetWidth() const { return mRectSlidingArea ? mRectSlidingArea->GetSize().x : 0; }

void PinMeterSlidingBar_R33::MoveFromTo(float from, float to)
{
    if (!mGoRightHandleTween) return;
    for (const Ref<UITweener>& tween : mGoRightHandleTween->Tweens()) {
        const Ref<TweenPosition> move = As<TweenPosition>(tween);
        if (!move) continue;
        move->from.x = from;
        move->to.x = to;
    }
}

void PinMeterSlidingBar_R33::Setup(float fraction, bool goRight, OnMoveIn onMoveIn)
{
    mIsGoRight = goRight;
    mOnMoveIn = std::move(onMoveIn);
    mDestPosition = GetWidth() * fraction - GetWidth() / 2;
    if (!mRectImageHandle) return;
    MoveFromTo(mRectImageHandle->GetAnchoredPosition().x, mDestPosition);
    if (mJumpAndRotateTween)
        for (const Ref<UITweener>& tween : mJumpAndRotateTween->Tweens())
            if (const Ref<TweenRotation> turn = As<TweenRotation>(tween))
                turn->to = {0, turn->to.y, goRight ? -kRotateAngle : kRotateAngle};
    if (mRectLightingHandle) mRectLightingHandle->SetAnchoredPosition(mRectImageHandle->GetAnchoredPosition());
}

void PinMeterSlidingBar_R33::Play(bool animate)
{
    for (const Ref<UITweenController>& tween : {mGoRightHandleTween, mJumpAndRotateTween}) {
        if (!tween) continue;
        if (animate) tween->Play();
        else tween->ForceEnd();
    }
}

void PinMeterSlidingBar_R33::Reset()
{
    mDestPosition = mCurrentPosition = 0;
    mCurrentIndex = kTiles * kSliceCount / 2;
    mCurrentPosIndex = kTiles / 2;
    MoveFromTo(0, 0);
    if (mRectImageHandle) mRectImageHandle->SetAnchoredPosition({});
}

void PinMeterSlidingBar_R33::Hide() { PlayTween(mHideHandleTween); }
void PinMeterSlidingBar_R33::ShowHandle() { PlayTween(mShowHandleTween); }

void PinMeterSlidingBar_R33::OnFrame()
{
    if (!mRectImageHandle || !mRectSlidingArea) return;
    const float x = mRectImageHandle->GetAnchoredPosition().x;
    if (x == mCurrentPosition) return;
    mCurrentPosition = x;
    const int slice = int(std::floor((x + GetWidth() / 2) / (GetWidth() / float(kTiles * kSliceCount))));
    if (std::exchange(mCurrentIndex, slice) != slice && slice % kSliceCount == 1 && mOnMoveIn) Report(slice / kSliceCount);
}

// A fast handle leaps over tiles: those since the last one are reported with it.
void PinMeterSlidingBar_R33::Report(int tile)
{
    mOnMoveIn(tile, mIsGoRight);
    const int last = mCurrentPosIndex;
    if (mIsGoRight)
        for (int i = last; i < tile; ++i) mOnMoveIn(i, true);
    else
        for (int i = last; i > tile; --i) mOnMoveIn(i, false);
    mCurrentPosIndex = tile;
}

static void PlayHudSound(Ptr<AudioClip> BattleHudControllerUI_R50::* sound)
{
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (hud) PlaySound((*hud).*sound);
}
void PinMeterSlidingBar_R33::PlayAudioSFXMainHide() { PlayHudSound(&BattleHudControllerUI_R50::mainhideSound); }
void PinMeterSlidingBar_R33::PlayAudioSFXLPFinish() { PlayHudSound(&BattleHudControllerUI_R50::lpFinishSound); }
