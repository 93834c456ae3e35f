#include "ui/effects/FX_ColorAnimation.h"

#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/system/Clock.h"
#include "ui/effects/PingPong.h"

DESCRIBE(FX_ColorAnimation) { FIELDS(rend, startColor, endColor) }

void FX_ColorAnimation::OnFrame() { rend->GetMaterial()->SetColor("_TintColor", Lerp(startColor, endColor, PingPong(Clock::Game(), 1))); }
