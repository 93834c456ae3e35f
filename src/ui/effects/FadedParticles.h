#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Particles;

// The base of effects that end with their particles. It counts the dead systems every half second and never resets the count,
// so an effect also ends when one of its systems loops, only later.
class FadedParticles : public Component {
    COMPONENT(FadedParticles, Component)
public:
    List<Ref<Particles>> pSystems;

protected:
    Routine WaitUntilFaded(); // of all at or below the object
};
