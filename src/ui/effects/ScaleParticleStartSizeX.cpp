#include "ui/effects/ScaleParticleStartSizeX.h"

#include "engine/render/Particles.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(ScaleParticleStartSizeX) { FIELDS(particleSystem, parentRect, diff) }

void ScaleParticleStartSizeX::OnFrame() { particleSystem->SetStartSize(parentRect->GetSize().x + diff); }
