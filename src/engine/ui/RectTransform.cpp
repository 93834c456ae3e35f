#include "engine/ui/RectTransform.h"

#include "engine/render/Camera.h"
#include "engine/scene/Life.h"

DESCRIBE(RectTransform) { FIELDS(m_anchorMin, m_anchorMax, m_pivot, m_anchoredPosition, m_sizeDelta) }

// Objects without a rectangle above one, such as cameras, leave it a parent of size 0 around their origin.
Rect RectTransform::ParentRect() const
{
    SceneObject* parent = GetObject().ParentInPlace();
    return parent && parent->HasRectTransform() ? parent->GetRectTransform().GetRect() : Rect();
}

void RectTransform::UpdateLocal() const
{
    Rect parent = ParentRect();
    Vector2 span = (m_anchorMax - m_anchorMin) * parent.Size();
    m_size = span + m_sizeDelta;
    Vector2 anchor = Vector2{parent.x, parent.y} + m_anchorMin * parent.Size() + span * m_pivot;
    m_position = Vector3(anchor.x + m_anchoredPosition.x, anchor.y + m_anchoredPosition.y, m_position.z);
}

Rect RectTransform::GetRect() const
{
    Updated();
    return {-m_size.x * m_pivot.x, -m_size.y * m_pivot.y, m_size.x, m_size.y};
}

void RectTransform::SetLocalPosition(Vector3 position)
{
    Vector3 before = GetLocalPosition();
    if (position == before) return;
    m_anchoredPosition += Vector2(position) - Vector2(before);
    m_position.z = position.z;
    PlaceChanged();
}

void RectTransform::SetAnchoredPosition(Vector2 position)
{
    if (position == m_anchoredPosition) return;
    m_anchoredPosition = position;
    PlaceChanged();
}

void RectTransform::SetAnchors(Vector2 min, Vector2 max)
{
    if (min == m_anchorMin && max == m_anchorMax) return;
    Vector2 before = GetSize();
    m_anchorMin = min;
    m_anchorMax = max;
    PlaceChanged();
    TellResized(before);
}

void RectTransform::SetPivot(Vector2 pivot)
{
    if (pivot == m_pivot) return;
    m_pivot = pivot;
    PlaceChanged();
}

void RectTransform::SetSizeDelta(Vector2 delta)
{
    if (delta == m_sizeDelta) return;
    Vector2 before = GetSize();
    m_sizeDelta = delta;
    PlaceChanged();
    TellResized(before);
}

void RectTransform::SetOffsets(Vector2 min, Vector2 max)
{
    SetAnchoredPosition(min + (max - min) * m_pivot);
    SetSizeDelta(max - min);
}

void RectTransform::SetSize(Vector2 size) { SetSizeDelta(size - (m_anchorMax - m_anchorMin) * ParentRect().Size()); }

void RectTransform::Stretch(float left, float bottom, float right, float top)
{
    SetAnchors({0, 0}, {1, 1});
    SetOffsets({left, bottom}, {-right, -top});
}

void RectTransform::TellResized(Vector2 before)
{
    if (GetSize() == before) return;
    TellSize(before);
    SceneObject* parent = GetObject().ParentInPlace();
    if (parent && GetObject().IsActive()) Life::Tell(*parent, HookChildrenChanged);
}

// What is held by anchors that lie apart changes its size together with the parent.
void RectTransform::TellSize(Vector2 before)
{
    Vector2 change = GetSize() - before;
    if (change == Vector2()) return;
    SceneObject& object = GetObject();
    if (!object.IsActive()) return;
    Life::Tell(object, HookSizeChanged);
    for (size_t i = 0; i < object.ChildrenInPlace().size(); ++i) {
        SceneObject& child = *object.ChildrenInPlace()[i];
        if (!child.HasRectTransform()) continue;
        RectTransform& place = child.GetRectTransform();
        place.TellSize(place.GetSize() - change * (place.m_anchorMax - place.m_anchorMin));
    }
}

RectTransform::Corners RectTransform::GetLocalCorners() const
{
    Rect rect = GetRect();
    return {{rect.x, rect.y}, {rect.x, rect.Top()}, {rect.Right(), rect.Top()}, {rect.Right(), rect.y}};
}

RectTransform::Corners RectTransform::GetWorldCorners() const
{
    Corners corners = GetLocalCorners();
    const Matrix& matrix = GetMatrix();
    return {matrix * corners.bottomLeft, matrix * corners.topLeft, matrix * corners.topRight, matrix * corners.bottomRight};
}

Vector2 RectTransform::ScreenToLocal(Vector2 point, const Ref<Camera>& camera) const
{
    if (!camera) return ToLocal(point);
    // Where the line of sight meets the plane of the rectangle.
    Ray ray = camera->ScreenToRay(point);
    Vector3 from = ToLocal(ray.origin), to = ToLocal(ray.At(1));
    float way = to.z - from.z;
    return std::abs(way) > 1e-9f ? from + (to - from) * (-from.z / way) : from;
}

bool RectTransform::ContainsScreenPoint(Vector2 point, const Ref<Camera>& camera) const
{
    return GetRect().Contains(ScreenToLocal(point, camera));
}
