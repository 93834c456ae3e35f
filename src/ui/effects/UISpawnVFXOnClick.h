#pragma once
#include "engine/scene/Component.h"

// Shows an effect when its button is clicked or a tween controller beside it plays.
class UISpawnVFXOnClick : public Component {
    COMPONENT(UISpawnVFXOnClick, Component)
public:
    Ref<SceneObject> VFXPrefab;
    Ref<Transform> SpawnPoint;
    bool UseUICanvas = false; // the effect stays below the spawn point
    Ref<SceneObject> mSpawnedObject;

    void OnClick() { Trigger(); }
    void Trigger();
    void OnCreated() override;
};
