#include "ui/effects/VFX_MapParticleEffect.h"

#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/system/Clock.h"
#include "ui/effects/PingPong.h"

DESCRIBE(VFX_MapParticleEffect) { FIELDS(ColorLerp, startColor, endColor, lerpSpeed, ColorScroll, scrollSpeed, TwinkleSwitch, waitTime) }

void VFX_MapParticleEffect::OnFirstFrame()
{
    rend = GetComponentsBelow<SpriteRenderer>();
    spriteRend = GetComponent<SpriteRenderer>();
    if (!spriteRend) return;
    m_isOn = spriteRend->GetColor().a > 0.6f;
    m_isOff = spriteRend->GetColor().a < 0.4f;
}

void VFX_MapParticleEffect::OnFrame()
{
    for (const Ref<SpriteRenderer>& sprite : rend) {
        if (!sprite) continue;
        if (ColorLerp) sprite->SetColor(Lerp(startColor, endColor, PingPong(Clock::Game(), lerpSpeed) / lerpSpeed));
        if (ColorScroll && sprite->GetMaterial())
            sprite->GetMaterial()->SetTextureOffset("_MainTex", {float(Clock::Game()) * scrollSpeed, 0});
    }
    if (TwinkleSwitch && spriteRend) StartRoutine(Twinkle());
}

// One of these starts in every frame. They overlap, and together they make the sprite blink.
Routine VFX_MapParticleEffect::Twinkle()
{
    if (m_isOn) {
        spriteRend->SetColor(Lerp(endColor, startColor, lerpSpeed));
        co_await Seconds(waitTime);
        m_isOn = false;
        m_isOff = true;
    }
    if (m_isOff) {
        spriteRend->SetColor(Lerp(startColor, endColor, lerpSpeed));
        co_await Seconds(waitTime);
        m_isOff = false;
        m_isOn = true;
    }
}
