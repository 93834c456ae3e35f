#pragma once
#include "engine/core/NotBuilt.h"
#include "engine/scene/Instantiate.h"

// Objects of the board that are used again and again.
class SimplePool {
public:
    static void Despawn(const Ref<SceneObject>& object)
    {
        NOT_BUILT();
        DestroySoon(object);
    }
};
