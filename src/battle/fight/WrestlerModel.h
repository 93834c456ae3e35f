#pragma once
#include "engine/scene/Component.h"

class Animator;
class Renderer;
class StrikeExclusionScript;

// The handle of a superstar's model in the ring. It is added when the model is loaded and looks its parts up once.
class WrestlerModel : public Component {
    COMPONENT(WrestlerModel, Component)
public:
    void OnCreated() override;

    Ref<Animator> animator;
    Ref<SceneObject> head, pelvis;
    List<Ref<Renderer>> renderers;        // active ones
    Ref<StrikeExclusionScript> exclusion; // may be none
};
