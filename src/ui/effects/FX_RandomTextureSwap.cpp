#include "ui/effects/FX_RandomTextureSwap.h"

#include "engine/core/Random.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"

DESCRIBE(FX_RandomTextureSwap) { FIELDS(logo1, logo2, logo3, screenLogo) }

void FX_RandomTextureSwap::OnFirstFrame()
{
    const Ptr<Texture> logos[] = {logo1, logo2, logo3};
    screenLogo->GetComponent<Renderer>()->GetMaterial()->SetTexture("_MainTex", logos[Random::Below(3)]);
}
