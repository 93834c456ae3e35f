#include "ui/tweens/ZQXSpring.h"

#include "engine/system/Clock.h"

#include <cmath>

DESCRIBE(ZQXMotion1D) {}
DESCRIBE(ZQXSpring) { FIELDS(springConstant, springDampening) }

void ZQXSpring::OnPhysics()
{
    constexpr float kAtRest = 0.01f;
    if (std::abs(vel) <= kAtRest) return Reset();

    const float step = float(Clock::kPhysicsStep);
    vel += step * (-vel * springDampening - pos * springConstant);
    pos += step * vel;
}
