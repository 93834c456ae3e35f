#pragma once
#include "engine/scene/Component.h"

// Marks a root that stays through changes of scene. Whoever fades or hides "everything" spares what lies below it.
class PersistentObject : public Component {
    COMPONENT(PersistentObject, Component)
};
