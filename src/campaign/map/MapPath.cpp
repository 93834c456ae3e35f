#include "campaign/map/MapPath.h"

#include "engine/render/LineRenderer.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"

void MapPath::Lay(List<Ref<SceneObject>> through, float pointsPerUnit)
{
    cells = std::move(through);
    segments.clear();
    for (size_t i = 0; i + 1 < cells.size(); ++i)
        segments.Add(int(Distance(cells[i]->GetTransform().GetPosition(), cells[i + 1]->GetTransform().GetPosition()) * pointsPerUnit));
}

int MapPath::PointCount() const
{
    int count = 0;
    for (int segment : segments) count += segment;
    return count;
}

List<Vector3> MapPath::PointsOf(const Component& node, int count) const
{
    const Ref<SceneObject> ground = node.GetObject().GetParent();
    List<Vector3> points;
    for (size_t i = 0; i < segments.size(); ++i) {
        const Vector3 from = ground->GetTransform().ToLocal(cells[i]->GetTransform().GetPosition()),
                      to = ground->GetTransform().ToLocal(cells[i + 1]->GetTransform().GetPosition());
        for (int k = 0; k < segments[i] && points.Count() < count; ++k) points.Add(Lerp(from, to, float(k) / float(segments[i])));
    }
    return points;
}

Ref<LineRenderer> MapPath::MakeLine(const std::string& name, const Component& node, const Ptr<Material>& material, float width) const
{
    SceneObject& object = SceneObject::Make(name, node.GetObject().GetParent());
    object.SetLayer(node.GetObject().GetLayer());
    LineRenderer& line = object.AddComponent<LineRenderer>();
    line.SetUsesWorldSpace(false);
    line.SetSharedMaterial(material);
    if (line.GetMaterial()) line.GetMaterial()->SetTextureScale("_MainTex", {float(PointCount()), 1});
    line.SetWidth(width);
    return &line;
}

void MapPath::Clear()
{
    if (line) DestroySoon(&line->GetObject());
    *this = {};
}
