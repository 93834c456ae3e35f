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
    uint32_t material = 0;   // its version

    // Brings the mesh to the screen, within `clip`.
    void Project();
    // Gives it a new stamp if the pixels of a picture that it shows have changed, by a camera or by code.
    void FollowPages();

    uint32_t onTarget = 0; // of a camera that draws on a texture: the stamps of all that it drew there, mixed into one number

private:
    void Renew();
    // Takes these over if they differ from what it has.
    void Replace(const std::vector<MeshVertex>& newVertices, const std::vector<QuadMesh::Run>& newRuns);

    uint32_t m_pageVersions = 0; // mixed into one number
};
