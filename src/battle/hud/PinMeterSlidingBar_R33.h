#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

class RectTransform;
class UITweenController;

// The handle of the pin bar. On its way it reports each tile that it enters.
class PinMeterSlidingBar_R33 : public Component {
    COMPONENT(PinMeterSlidingBar_R33, Component)
public:
    using OnMoveIn = Callback<int, bool>; // the tile, and whether it goes to the right

    // Aims at a fraction of the bar; Play sets off.
    void Setup(float fraction, bool goRight, OnMoveIn onMoveIn);
    void Play(bool animate);
    void Reset(); // to the middle, at once
    void Hide();
    void ShowHandle();
    void PlayAudioSFXMainHide();
    void PlayAudioSFXLPFinish();

    void OnFrame() override;

    Ref<UITweenController> mGoRightHandleTween, mJumpAndRotateTween, mHideHandleTween, mShowHandleTween;
    Ref<RectTransform> mRectSlidingArea, mRectImageHandle, mRectLightingHandle;

private:
    void MoveFromTo(float from, float to);
    float GetWidth() const;
    void Report(int tile);

    float mDestPosition = 0, mCurrentPosition = 0; // of the handle, from the middle of the bar
    int mCurrentIndex = 33;                        // a third of a tile
    int mCurrentPosIndex = 11;                     // the tile reported last
    bool mIsGoRight = false;
    OnMoveIn mOnMoveIn;
};
