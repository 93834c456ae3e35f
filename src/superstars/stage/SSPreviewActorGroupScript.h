#pragma once
#include "engine/scene/Component.h"

// A superstar that stands on the home.
class SSPreviewActorGroupScript : public Component {
    COMPONENT(SSPreviewActorGroupScript, Component)
public:
    Ref<SceneObject> light_object;
};
