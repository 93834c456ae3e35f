#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Renderer;

// Scenery that fades while it stands between camera and fight. The camera says so anew in each frame.
class MaterialTransparencyEffect : public Component {
    COMPONENT(MaterialTransparencyEffect, Component)
public:
    void SetTransparency(bool isInTheWay) { mTransparencyFlag = isInTheWay; }
    float GetTransparency() const { return mCurrentTransparency; }

    void OnFirstFrame() override;
    void OnFrame() override;

    List<Ref<SceneObject>> ChildObj; // fade, too
    float mTargetTransparency = 0;
    float mFallOff = 0.5f; // s from one end to the other

private:
    float mCurrentTransparency = 0.3f, lastAlpha = -1;
    bool mTransparencyFlag = true;
    List<Ref<Renderer>> mRenderers;
};
