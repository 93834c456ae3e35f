#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Image;
class RectTransform;
class Text;
class TweenImageFill;
class TweenPosition;
class UITweenController;

// The gauge of a pinned side: it empties as that side breaks gems. Empty, it is a kick-out.
class PinMeterProgress_R33 : public Component {
    COMPONENT(PinMeterProgress_R33, Component)
public:
    void Init(int total);
    void Play(int current, int total); // one after the other, when several come at once

    Ref<RectTransform> rectProgress;
    Ref<Image> imgProgress;
    Ref<Text> txtProgress;
    Ref<TweenPosition> tweenPosition; // of the mark at the end of the filling
    Ref<TweenImageFill> tweenImgFill;
    Ref<SceneObject> kickoutinContainer, kickoutinGO, kickoutGO; // what is left, and that nothing is
    Ref<UITweenController> progressTween;

private:
    Routine Playing(int current, int total);
    void Show(int current, int total);

    double m_PlayTime = 0; // the next change shows no sooner, in game time
};
