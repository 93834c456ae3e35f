#pragma once
#include "engine/scene/Component.h"

class Image;
class Particles;
class Renderer;

// Once shown, the effect plays in the size that the canvas gives it.
class VFXRenderQueueSorter : public Component {
    COMPONENT(VFXRenderQueueSorter, Component)
public:
    ENUM_IN_CLASS(RenderSortingType, FRONT = 0, BACK)

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnPhysics() override;

    Ref<Image> mTarget;
    int mQueue = 0, mWidgetQueue = 0; // without effect: the order on the canvas decides
    RenderSortingType mType = RenderSortingType::FRONT;
    bool ShouldScaleVFX = false, IsScaled = false, SetQueManually = false;
    List<Ref<Renderer>> mRenderers;
    List<Ref<Particles>> pSystems;

private:
    bool mReady = false;
};
