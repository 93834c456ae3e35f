#pragma once
#include "engine/core/Matrix.h"

// Takes points of the world to the screen: x and y are pixels from the lower left, divided by the distance w.
struct Projection {
    Vector3 x{1, 0, 0}, y{0, 1, 0}, w;
    float x0 = 0, y0 = 0, w0 = 1;
    Vector3 sight{0, 0, 1}; // where the viewer looks
    float nearest = 0;      // what has a smaller w is behind the viewer
    float farthest = 1e9f;  // what has a larger one is out of sight

    float DistanceTo(Vector3 p) const { return w.Dot(p) + w0; }
    Vector2 operator*(Vector3 p) const
    {
        float distance = DistanceTo(p);
        return {(x.Dot(p) + x0) / distance, (y.Dot(p) + y0) / distance};
    }
};

// The same for the flat space of one rectangle, y down, as pictures are painted.
struct Placement {
    Vector2 x{1, 0}, y{0, 1}, w;
    float x0 = 0, y0 = 0, w0 = 1;

    Placement() = default;
    Placement(const Projection& view, const Matrix& place, float screenHeight)
    {
        auto flatten = [&](Vector3 row) { return Vector2{row.Dot(place.x), row.Dot(place.y)}; };
        w = flatten(view.w);
        w0 = view.w.Dot(place.origin) + view.w0;
        x = flatten(view.x);
        x0 = view.x.Dot(place.origin) + view.x0;
        y = w * screenHeight - flatten(view.y);
        y0 = w0 * screenHeight - view.y.Dot(place.origin) - view.y0;
        if (!IsFlat() || w0 <= 0) return;
        // All points are equally far away, so the division can be done once.
        x = x / w0;
        y = y / w0;
        x0 /= w0;
        y0 /= w0;
        w0 = 1;
    }

    bool IsFlat() const { return w.x == 0 && w.y == 0; } // no perspective
    bool IsUpright() const { return IsFlat() && std::abs(x.y) < 1e-4f && std::abs(y.x) < 1e-4f; }
    float DistanceTo(Vector2 p) const { return w.x * p.x + w.y * p.y + w0; }
    Vector2 operator*(Vector2 p) const
    {
        float distance = DistanceTo(p);
        return {(x.x * p.x + x.y * p.y + x0) / distance, (y.x * p.x + y.y * p.y + y0) / distance};
    }
    float PixelsPerUnit() const { return std::sqrt(std::abs(x.x * y.y - x.y * y.x)) / std::max(w0, 1e-6f); }
    bool operator==(const Placement&) const = default;
};
