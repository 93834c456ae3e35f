#pragma once
#include "engine/scene/Component.h"

// Does nothing, since copies of materials go with their renderer. It exists because templates name it.
class VFX_ParticleCleanup : public Component {
    COMPONENT(VFX_ParticleCleanup, Component)
};
