#include "ui/effects/FX_ParticleScaler.h"

#include "engine/render/Material.h"
#include "engine/render/Particles.h"
#include "engine/scene/Transform.h"

DESCRIBE(FX_ParticleScaler) { FIELDS(scaleLegacyParticles, scaleParticleSystems, scaleStartSize, scaleStartSpeed) }

void FX_ParticleScaler::OnCreated()
{
    for (const Ref<Particles>& system : GetComponentsBelow<Particles>()) m_systems.Add({system, system->startSize, system->startSpeed});
}

void FX_ParticleScaler::OnFrame()
{
    const Vector3 scale = GetTransform().GetLocalScale();
    const float larger = std::max(scale.x, scale.y);
    for (const auto& [system, startSize, startSpeed] : m_systems) {
        if (!system) continue;
        if (scaleParticleSystems)
            if (const Ptr<Material> material = system->GetMaterial()) material->SetColor("_Scaling", {scale.x, scale.y, scale.z, 0});
        if (scaleStartSize) {
            system->startSize = startSize * larger;
            system->ResizeParticles(system->startSize);
        }
        if (scaleStartSpeed) system->startSpeed = startSpeed * larger;
    }
}
