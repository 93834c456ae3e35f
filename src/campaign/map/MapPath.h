#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class LineRenderer;
class Material;

// A way over the ground of a map, through the middle of some of its cells.
//
//     path.Lay(cells, 20);
//     path.line = path.MakeLine("Line 3_0", *this, material, 0.045f);
//     path.line->SetPoints(path.PointsOf(*this, path.PointCount())); // once: it turns with the ground
struct MapPath {
    void Lay(List<Ref<SceneObject>> through, float pointsPerUnit);
    int PointCount() const;
    List<Vector3> PointsOf(const Component& node, int count) const; // the first so many, as the line's object has them
    Ref<LineRenderer> MakeLine(const std::string& name, const Component& node, const Ptr<Material>& material, float width) const;
    void Clear(); // with its line

    List<Ref<SceneObject>> cells;
    List<int> segments; // how many points each has
    Ref<LineRenderer> line;
};
