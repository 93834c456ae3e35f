#include "ui/effects/VFX_GemHighlightArea.h"

#include "core/OptionalFields.h"
#include "engine/render/Particles.h"
#include "engine/scene/Transform.h"

DESCRIBE(VFX_GemHighlightArea)
{
    FIELDS(areaCellDist)
    OPTIONAL_FIELDS(topEdge, bottomEdge, leftEdge, rightEdge, areaCellParticleEdge, maxParticlesPerLength, topParticle, bottomParticle,
        leftParticle, rightParticle)
}

void VFX_GemHighlightArea::setArea(int w, int h)
{
    const float halfWidth = std::nearbyint(float(w * areaCellDist) * 0.5f);
    const float halfHeight = std::nearbyint(float(h * areaCellDist) * 0.5f);
    const struct {
        const Ref<SceneObject>& edge;
        const Ref<Particles>& particles;
        float Vector3::* axis; // along which the edge is moved out
        float distance;
        int cells;
    } sides[] = {
        {topEdge, topParticle, &Vector3::y, halfHeight, w},
        {bottomEdge, bottomParticle, &Vector3::y, -halfHeight, w},
        {leftEdge, leftParticle, &Vector3::x, -halfWidth, h},
        {rightEdge, rightParticle, &Vector3::x, halfWidth, h},
    };
    for (const auto& [edge, particles, axis, distance, cells] : sides) {
        if (!edge) continue;
        Vector3 place = edge->GetTransform().GetLocalPosition();
        place.*axis = distance;
        edge->GetTransform().SetLocalPosition(place);
        if (!particles) continue;
        particles->shapeRadius = float(cells * areaCellParticleEdge);
        particles->maxParticles = cells * maxParticlesPerLength;
    }
}
