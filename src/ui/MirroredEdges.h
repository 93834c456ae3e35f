#pragma once
#include "engine/ui/MeshEffect.h"

// The picture goes on at both sides, mirrored: pages are wider on a tablet than what was drawn for them.
class MirroredEdges : public MeshEffect {
    COMPONENT(MirroredEdges, MeshEffect)
public:
    void ModifyQuads(QuadMesh& mesh) override;
};
