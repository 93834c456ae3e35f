#pragma once
#include "engine/scene/Component.h"

// Marks a root that survives scene loads. Code that fades out every canvas skips those below it.
class PersistentObject : public Component {
    COMPONENT(PersistentObject, Component)
};
