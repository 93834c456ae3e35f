#pragma once
#include "engine/core/Matrix.h"

// A half line from a point.
struct Ray {
    Vector3 origin, direction; // the direction has length 1
    Vector3 At(float distance) const { return origin + direction * distance; }
};

// A box along the axes of its space.
struct Bounds {
    Vector3 center, size;

    static constexpr Bounds Between(Vector3 min, Vector3 max) { return {(min + max) / 2, max - min}; }
    constexpr Vector3 Min() const { return center - size / 2; }
    constexpr Vector3 Max() const { return center + size / 2; }
    void Enclose(Vector3 point);
    void Enclose(const Bounds& other);
    bool Contains(Vector3 point) const;
    Vector3 Closest(Vector3 point) const;
    Vector3 Corner(int number) const; // 0 to 7: one bit for each axis
    // The box around this one after it was moved.
    Bounds MovedBy(const Matrix& matrix) const;
    constexpr bool operator==(const Bounds&) const = default;
};
