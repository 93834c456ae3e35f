#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class SpriteRenderer;

// Animates the sprites of a map decoration: their colours swing, their texture scrolls, or they blink.
class VFX_MapParticleEffect : public Component {
    COMPONENT(VFX_MapParticleEffect, Component)
public:
    void OnFirstFrame() override;
    void OnFrame() override;

    bool ColorLerp = false;
    List<Ref<SpriteRenderer>> rend;
    Ref<SpriteRenderer> spriteRend; // its own
    Color startColor, endColor;
    float lerpSpeed = 2;
    bool ColorScroll = false;
    float scrollSpeed = 0.5f;
    bool TwinkleSwitch = false;
    float waitTime = 1;

private:
    Routine Twinkle();
    bool m_isOn = false, m_isOff = false;
};
