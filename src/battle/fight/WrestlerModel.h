#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Animator;
class AnimatorController;
class Renderer;
class StrikeExclusionScript;
class WrestlerItem;

// The handle of a superstar's model in the ring. It is added when the model is loaded and looks its parts up once.
class WrestlerModel : public Component {
    COMPONENT(WrestlerModel, Component)
public:
    static Routine LoadBundles(Ptr<WrestlerItem> wrestler);
    static Ref<WrestlerModel> Load(
        const WrestlerItem& wrestler, const Ref<SceneObject>& parent, const Ptr<AnimatorController>& controller); // none without a template

    void OnCreated() override;

    Ref<Animator> animator;
    Ref<SceneObject> head, pelvis;
    List<Ref<Renderer>> renderers;        // active ones
    Ref<StrikeExclusionScript> exclusion; // may be none
};
