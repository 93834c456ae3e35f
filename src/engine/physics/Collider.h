#pragma once
#include "engine/core/Bounds.h"
#include "engine/scene/Transform.h"

class Collider;

struct ColliderHit {
    Ref<Collider> collider;
    Vector3 point;
    float distance = 0;
};

// A simple body that rays meet. Nothing falls or collides by itself.
class Collider : public Component {
    COMPONENT(Collider, Component)
public:
    Bounds GetBounds() const { return GetLocalBounds().MovedBy(GetTransform().GetMatrix()); } // in the world
    virtual Bounds GetLocalBounds() const = 0;

    // Where a ray enters it, at most so far away.
    bool RayCast(const Ray& ray, ColliderHit& hit, float farthest = 1e9f) const;
    // Every running collider on these layers, the nearest first.
    static List<ColliderHit> RayCastAll(const Ray& ray, float farthest = 1e9f, int layers = -1);

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    // In the own space, where the direction need not be of length 1. Answers how many directions away, or below 0.
    virtual float Meet(Vector3 origin, Vector3 direction) const;
};

class BoxCollider : public Collider {
    COMPONENT(BoxCollider, Collider)
public:
    Vector3 center, size{1, 1, 1};
    Bounds GetLocalBounds() const override { return {center, size}; }
};

class SphereCollider : public Collider {
    COMPONENT(SphereCollider, Collider)
public:
    Vector3 center;
    float radius = 0.5f;
    Bounds GetLocalBounds() const override { return {center, Vector3(2, 2, 2) * radius}; }

protected:
    float Meet(Vector3 origin, Vector3 direction) const override;
};

class CapsuleCollider : public Collider {
    COMPONENT(CapsuleCollider, Collider)
public:
    ENUM_IN_CLASS(Axis, X = 0, Y, Z)
    Vector3 center;
    float radius = 0.5f, height = 2; // with both ends
    Axis axis = Axis::Y;
    Bounds GetLocalBounds() const override;

protected:
    float Meet(Vector3 origin, Vector3 direction) const override;
};

// Flat ones, in the plane of their object.
class Collider2D : public Collider {
    COMPONENT(Collider2D, Collider)
public:
    Vector2 offset;
};

class BoxCollider2D : public Collider2D {
    COMPONENT(BoxCollider2D, Collider2D)
public:
    Vector2 size{1, 1};
    Bounds GetLocalBounds() const override { return {Vector3(offset), Vector3(size)}; }
};

class CircleCollider2D : public Collider2D {
    COMPONENT(CircleCollider2D, Collider2D)
public:
    float radius = 0.5f;
    Bounds GetLocalBounds() const override { return {Vector3(offset), {radius * 2, radius * 2, 0}}; }

protected:
    float Meet(Vector3 origin, Vector3 direction) const override;
};

// Keeps the settings of a body for the game to read back. It stands where it is put.
class RigidBody : public Component {
    COMPONENT(RigidBody, Component)
public:
    bool freezesRotation = false, usesGravity = true, isKinematic = false;
    Vector3 velocity;
};

// Can be switched and cleared as the game expects; nothing is simulated.
class Cloth : public Component {
    COMPONENT(Cloth, Component)
public:
    void ClearMotion() {}
};
