#pragma once
#include "engine/core/Matrix.h"
#include "engine/scene/Component.h"

// The place of an object: position, rotation and scale relative to its parent, y up. Every object has exactly one.
class Transform : public Component {
    COMPONENT(Transform, Component)
public:
    Transform() = default;

    Vector3 GetLocalPosition() const { return Updated().m_position; }
    virtual void SetLocalPosition(Vector3 position);
    Quaternion GetLocalRotation() const { return m_rotation; }
    void SetLocalRotation(Quaternion rotation);
    Vector3 GetLocalEulerAngles() const { return m_rotation.ToEuler(); } // degrees
    void SetLocalEulerAngles(Vector3 degrees) { SetLocalRotation(Quaternion::FromEuler(degrees)); }
    Vector3 GetLocalScale() const { return m_scale; }
    void SetLocalScale(Vector3 scale);

    Vector3 GetPosition() const { return GetMatrix().origin; }
    void SetPosition(Vector3 position);
    Quaternion GetRotation() const;
    void SetRotation(Quaternion rotation);
    Vector3 GetEulerAngles() const { return GetRotation().ToEuler(); }
    void SetEulerAngles(Vector3 degrees) { SetRotation(Quaternion::FromEuler(degrees)); }
    Vector3 GetWorldScale() const; // the lengths of the own axes

    void Translate(Vector3 way) { SetLocalPosition(GetLocalPosition() + m_rotation * way); } // along the own axes
    void Rotate(Vector3 degrees) { SetLocalRotation(m_rotation * Quaternion::FromEuler(degrees)); }
    void LookAt(Vector3 point, Vector3 up = {0, 1, 0});
    Vector3 GetForward() const { return GetRotation() * Vector3(0, 0, 1); }
    Vector3 GetRight() const { return GetRotation() * Vector3(1, 0, 0); }
    Vector3 GetUp() const { return GetRotation() * Vector3(0, 1, 0); }

    const Matrix& GetMatrix() const { return Updated().m_matrix; } // from here to the world
    Vector3 ToWorld(Vector3 localPoint) const { return GetMatrix() * localPoint; }
    Vector3 ToLocal(Vector3 worldPoint) const { return GetMatrix().Inverse() * worldPoint; }

protected:
    friend class Life;
    friend class SceneObject;

    const Transform& Updated() const
    {
        if (m_stale) Update();
        return *this;
    }
    const Transform* Above() const;
    virtual void UpdateLocal() const {} // for a transform whose position depends on its parent's size
    void PlaceChanged();                // this matrix and all below it are out of date

    mutable Vector3 m_position;
    Quaternion m_rotation;
    Vector3 m_scale{1, 1, 1};

private:
    void Update() const;
    void Outdate();

    mutable Matrix m_matrix;
    mutable bool m_stale = true; // if so, everything below is stale too
};
