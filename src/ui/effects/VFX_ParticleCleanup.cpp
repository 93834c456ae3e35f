#include "ui/effects/VFX_ParticleCleanup.h"

DESCRIBE(VFX_ParticleCleanup) {}
