#pragma once
#include "engine/core/Math.h"

// Takes points from one space to another: where the three axes and the origin come to lie.
struct Matrix {
    Vector3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;

    static Matrix Place(Vector3 position, Quaternion rotation, Vector3 scale);

    constexpr Vector3 Turn(Vector3 v) const { return x * v.x + y * v.y + z * v.z; } // a direction
    constexpr Vector3 operator*(Vector3 point) const { return Turn(point) + origin; }
    constexpr Matrix operator*(const Matrix& o) const { return {Turn(o.x), Turn(o.y), Turn(o.z), *this * o.origin}; } // first o, then this
    Matrix Inverse() const; // a flat axis stays flat
    constexpr bool operator==(const Matrix&) const = default;
};
