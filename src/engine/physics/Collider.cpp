#include "engine/physics/Collider.h"

#include <algorithm>

DESCRIBE(Collider) {}
DESCRIBE(BoxCollider) { FIELDS(center, size) }
DESCRIBE(SphereCollider) { FIELDS(center, radius) }
DESCRIBE(CapsuleCollider) { FIELDS(center, radius, height, axis) }
DESCRIBE(Collider2D) { FIELDS(offset) }
DESCRIBE(BoxCollider2D) { FIELDS(size) }
DESCRIBE(CircleCollider2D) { FIELDS(radius) }
DESCRIBE(RigidBody) { FIELDS(freezesRotation, usesGravity, isKinematic) }
DESCRIBE(Cloth) {}

static std::vector<Collider*> running;

void Collider::OnEnabled() { running.push_back(this); }
void Collider::OnDisabled() { std::erase(running, this); }

bool Collider::RayCast(const Ray& ray, ColliderHit& hit, float farthest) const
{
    Matrix toLocal = GetTransform().GetMatrix().Inverse();
    float distance = Meet(toLocal * ray.origin, toLocal.Turn(ray.direction));
    if (distance < 0 || distance > farthest) return false;
    hit = {const_cast<Collider*>(this), ray.At(distance), distance};
    return true;
}

List<ColliderHit> Collider::RayCastAll(const Ray& ray, float farthest, int layers)
{
    List<ColliderHit> hits;
    ColliderHit hit;
    for (const Collider* collider : running)
        if (layers >> collider->GetObject().GetLayer() & 1 && collider->RayCast(ray, hit, farthest)) hits.push_back(hit);
    std::stable_sort(hits.begin(), hits.end(), [](const ColliderHit& a, const ColliderHit& b) { return a.distance < b.distance; });
    return hits;
}

// The ray is inside a box as long as it is between all three pairs of its sides.
static float MeetBox(const Bounds& box, Vector3 origin, Vector3 direction)
{
    float enter = 0, leave = 1e30f;
    Vector3 min = box.Min(), max = box.Max();
    for (float Vector3::* axis : {&Vector3::x, &Vector3::y, &Vector3::z}) {
        float from = min.*axis - origin.*axis, to = max.*axis - origin.*axis, way = direction.*axis;
        if (std::abs(way) < 1e-12f) {
            if (from > 0 || to < 0) return -1;
            continue;
        }
        float a = from / way, b = to / way;
        enter = std::max(enter, std::min(a, b));
        leave = std::min(leave, std::max(a, b));
    }
    return enter <= leave ? enter : -1;
}

static float MeetSphere(Vector3 center, float radius, Vector3 origin, Vector3 direction)
{
    Vector3 from = origin - center;
    float a = direction.Dot(direction), b = from.Dot(direction), c = from.Dot(from) - radius * radius;
    if (c <= 0) return 0; // begins inside
    float root = b * b - a * c;
    const bool misses = root < 0 || b > 0 || a <= 0;
    return misses ? -1 : (-b - std::sqrt(root)) / a;
}

float Collider::Meet(Vector3 origin, Vector3 direction) const { return MeetBox(GetLocalBounds(), origin, direction); }
float SphereCollider::Meet(Vector3 origin, Vector3 direction) const { return MeetSphere(center, radius, origin, direction); }

float CircleCollider2D::Meet(Vector3 origin, Vector3 direction) const
{
    float distance = Collider::Meet(origin, direction);
    return distance >= 0 && Distance(Vector2(origin + direction * distance), offset) <= radius ? distance : -1;
}

static Vector3 Along(CapsuleCollider::Axis axis)
{
    return {axis == CapsuleCollider::Axis::X ? 1.0f : 0, axis == CapsuleCollider::Axis::Y ? 1.0f : 0,
        axis == CapsuleCollider::Axis::Z ? 1.0f : 0};
}

Bounds CapsuleCollider::GetLocalBounds() const
{
    return {center, Vector3(2, 2, 2) * radius + Along(axis) * std::max(height - radius * 2, 0.0f)};
}

float CapsuleCollider::Meet(Vector3 origin, Vector3 direction) const
{
    Vector3 along = Along(axis);
    float half = std::max(height / 2 - radius, 0.0f);
    float best = -1;
    auto take = [&](float distance) {
        if (distance >= 0 && (best < 0 || distance < best)) best = distance;
    };
    take(MeetSphere(center - along * half, radius, origin, direction));
    take(MeetSphere(center + along * half, radius, origin, direction));
    // The round side, without what belongs to the axis.
    Vector3 from = origin - center, flatFrom = from - along * from.Dot(along), flatWay = direction - along * direction.Dot(along);
    float side = MeetSphere({}, radius, flatFrom, flatWay);
    if (side >= 0 && std::abs((from + direction * side).Dot(along)) <= half) take(side);
    return best;
}
