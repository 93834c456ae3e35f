#pragma once
#include "engine/core/Math.h"

// In degrees.
inline float AngleBetween(Quaternion a, Quaternion b)
{
    const float dot = std::abs(a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w);
    return dot > 1 - 1e-6f ? 0 : ToDegrees(2 * std::acos(dot));
}
// By the shorter way.
inline float LerpAngle(float from, float to, float t) { return from + std::remainder(to - from, 360.0f) * std::clamp(t, 0.0f, 1.0f); }

// Around the x axis, from the z axis upwards.
inline float AngleAround(Vector3 center, Vector3 point) { return ToDegrees(std::atan2(point.y - center.y, point.z - center.z)); }
inline Quaternion TurnedBy(float degrees) { return Quaternion::Around({1, 0, 0}, degrees); }
