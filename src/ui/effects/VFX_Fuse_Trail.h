#pragma once
#include "engine/scene/Component.h"

// Puts a copy of an effect on each object of a trail.
class VFX_Fuse_Trail : public Component {
    COMPONENT(VFX_Fuse_Trail, Component)
public:
    void OnFirstFrame() override;
    Ref<SceneObject> VFX_Prefab;
    List<Ref<SceneObject>> TrailObjs;
};
