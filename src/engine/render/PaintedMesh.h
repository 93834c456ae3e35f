#pragma once
#include "engine/render/Projection.h"
#include "engine/render/QuadMesh.h"

// What was painted of something, and from what it was made: as long as that is the same, so is the picture.
struct PaintedMesh {
    QuadMesh mesh;                    // in its own space
    std::vector<MeshVertex> vertices; // on the screen, y down
    std::vector<QuadMesh::Run> runs;
    uint32_t stamp = 0; // a new one whenever something can be seen to change; 0 while nothing is shown

    Placement placement;
    Rect rect, clip;
    float alpha = -1;
    uint32_t picture = 0;    // in which the mesh was made
    uint32_t generation = 0; // of the pictures on the graphics card
    uint32_t material = 0;
    uint32_t targets = 0; // what cameras have drawn on the textures shown here, counted

    // Brings the mesh to the screen, within `clip`.
    void Project();
    uint32_t CountTargets() const;
    void Renew(); // something can be seen to have changed
    // Takes over what was gathered in `vertices` and `runs` of another one if it differs.
    void Replace(std::vector<MeshVertex>& newVertices, std::vector<QuadMesh::Run>& newRuns);
};
