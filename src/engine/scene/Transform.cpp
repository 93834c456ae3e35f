#include "engine/scene/Transform.h"

DESCRIBE(Transform) { FIELDS(m_position, m_rotation, m_scale) }

const Transform* Transform::Above() const
{
    SceneObject* parent = GetObject().ParentInPlace();
    return parent ? &parent->GetTransform() : nullptr;
}

void Transform::Update() const
{
    const Transform* above = Above();
    if (above) above->Updated();
    UpdateLocal();
    m_matrix = Matrix::Place(m_position, m_rotation, m_scale);
    if (above) m_matrix = above->m_matrix * m_matrix;
    m_stale = false;
}

void Transform::PlaceChanged()
{
    Outdate();
    GetObject().MarkChanged();
}

void Transform::Outdate()
{
    if (m_stale) return;
    m_stale = true;
    for (SceneObject* child : GetObject().ChildrenInPlace()) child->GetTransform().Outdate();
}

void Transform::SetLocalPosition(Vector3 position)
{
    if (m_position == position) return;
    m_position = position;
    PlaceChanged();
}

void Transform::SetLocalRotation(Quaternion rotation)
{
    if (m_rotation == rotation) return;
    m_rotation = rotation;
    PlaceChanged();
}

void Transform::SetLocalScale(Vector3 scale)
{
    if (m_scale == scale) return;
    m_scale = scale;
    PlaceChanged();
}

void Transform::SetPosition(Vector3 position)
{
    const Transform* above = Above();
    SetLocalPosition(above ? above->ToLocal(position) : position);
}

Quaternion Transform::GetRotation() const
{
    const Transform* above = Above();
    return above ? above->GetRotation() * m_rotation : m_rotation;
}

void Transform::SetRotation(Quaternion rotation)
{
    const Transform* above = Above();
    SetLocalRotation(above ? above->GetRotation().Inverse() * rotation : rotation);
}

Vector3 Transform::GetWorldScale() const
{
    const Matrix& matrix = GetMatrix();
    return {matrix.x.Length(), matrix.y.Length(), matrix.z.Length()};
}

void Transform::LookAt(Vector3 point, Vector3 up)
{
    Vector3 way = point - GetPosition();
    if (way.Length() > 0) SetRotation(Quaternion::LookAlong(way, up));
}
