#include "ui/MirroredEdges.h"

#include "engine/render/QuadMesh.h"

#include <algorithm>

DESCRIBE(MirroredEdges) {}

void MirroredEdges::ModifyQuads(QuadMesh& mesh)
{
    if (mesh.vertices.empty()) return;
    const auto [left, right] = std::ranges::minmax(mesh.vertices, {}, [](const MeshVertex& vertex) { return vertex.position.x; });
    const std::vector<QuadMesh::Run> runs = mesh.runs; // the mesh grows meanwhile
    uint32_t first = 0;
    for (const QuadMesh::Run& run : runs) {
        for (; first < run.end; first += 4) {
            for (const float edge : {left.position.x, right.position.x}) {
                MeshVertex corners[4];
                std::copy_n(mesh.vertices.begin() + first, 4, corners);
                for (MeshVertex& corner : corners) corner.position.x = 2 * edge - corner.position.x;
                mesh.Add(run.page, corners, run.blend);
            }
        }
    }
}
