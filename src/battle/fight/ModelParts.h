#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class AnimationClip;
class MeshRenderer;

// Lets a model settle before its cloth moves.
class ClothDelayScript : public Component {
    COMPONENT(ClothDelayScript, Component)
public:
    void OnFirstFrame() override;

    int frame_count = 5;

private:
    Routine Restart();
};

// Leaves out what a weak device shall not draw.
class HideWrestlerMeshForLowRez : public Component {
    COMPONENT(HideWrestlerMeshForLowRez, Component)
public:
    void OnFirstFrame() override;

    List<Ref<SceneObject>> MeshToHide;
};

class ClipHolder : public Component {
    COMPONENT(ClipHolder, Component)
public:
    List<Ptr<AnimationClip>> clips;
};

class StagePropScript : public Component {
    COMPONENT(StagePropScript, Component)
public:
    Ref<MeshRenderer> LogoRender;
};
