#pragma once
#include "engine/scene/Component.h"

class Particles;
class RectTransform;

// Keeps new particles as wide as a rectangle, plus `diff`.
class ScaleParticleStartSizeX : public Component {
    COMPONENT(ScaleParticleStartSizeX, Component)
public:
    void OnFrame() override;

    Ref<Particles> particleSystem;
    Ref<RectTransform> parentRect;
    float diff = 0;
};
