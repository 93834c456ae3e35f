#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Particles;

// Particles follow the scale of their object at all times.
class FX_ParticleScaler : public Component {
    COMPONENT(FX_ParticleScaler, Component)
public:
    void OnCreated() override;
    void OnFrame() override;

    bool scaleLegacyParticles = true, scaleParticleSystems = true, scaleStartSize = true, scaleStartSpeed = true;

private:
    struct System {
        Ref<Particles> particles;
        Vector3 startSize;
        float startSpeed;
    };
    List<System> m_systems;
};
