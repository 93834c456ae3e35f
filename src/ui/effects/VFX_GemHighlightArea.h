#pragma once
#include "engine/scene/Component.h"

class Particles;

// The glowing frame around some cells of the board.
class VFX_GemHighlightArea : public Component {
    COMPONENT(VFX_GemHighlightArea, Component)
public:
    void setArea(int w, int h); // cells

    Ref<SceneObject> topEdge, bottomEdge, leftEdge, rightEdge;
    int areaCellDist = 40, areaCellParticleEdge = 25, maxParticlesPerLength = 30; // for each cell
    Ref<Particles> topParticle, bottomParticle, leftParticle, rightParticle;
};
