#pragma once
#include "engine/core/Ref.h"

// Adjusts what comes from bundles to this device: the sounds to the live mixer, the look to a slow graphics card.
class ZQXTemplateManager {
public:
    static Ref<SceneObject> FixPrefab(const Ref<SceneObject>& prefab); // answers it
};
