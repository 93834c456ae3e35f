#pragma once
#include "engine/scene/Component.h"

class Image;
class Mask;
class UITweenController;

// The glimmer over masked tiles. This game never plays it: the component only hides its parts, and does so again when
// somebody clears `ForceDisableGlimmer`.
class FX_RandomControl : public Component {
    COMPONENT(FX_RandomControl, Component)
public:
    void OnFirstFrame() override;
    void OnFrame() override;

    Ref<Image> mMaskImage;
    Ref<Mask> MaskComponent;
    Ref<SceneObject> obj1, obj2;
    float maskHideTime = 1, randomMin = 6, randomMax = 11;
    bool UseSeparateMaskImage = false;
    bool ForceDisableGlimmer = false;
    Ref<UITweenController> SlideTween;

private:
    void Show(bool shown);
    bool mGlimmerHidden = false;
};
