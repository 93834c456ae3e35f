#include "engine/core/Bounds.h"

void Bounds::Enclose(Vector3 p)
{
    Vector3 min = Min(), max = Max();
    *this = Between({std::min(min.x, p.x), std::min(min.y, p.y), std::min(min.z, p.z)},
        {std::max(max.x, p.x), std::max(max.y, p.y), std::max(max.z, p.z)});
}

void Bounds::Enclose(const Bounds& other)
{
    Enclose(other.Min());
    Enclose(other.Max());
}

Vector3 Bounds::Closest(Vector3 p) const
{
    Vector3 min = Min(), max = Max();
    return {std::clamp(p.x, min.x, max.x), std::clamp(p.y, min.y, max.y), std::clamp(p.z, min.z, max.z)};
}

bool Bounds::Contains(Vector3 point) const { return Closest(point) == point; }

Vector3 Bounds::Corner(int number) const
{
    return center + size * Vector3(number & 1 ? 0.5f : -0.5f, number & 2 ? 0.5f : -0.5f, number & 4 ? 0.5f : -0.5f);
}

Bounds Bounds::MovedBy(const Matrix& matrix) const
{
    Bounds moved{matrix * Corner(0), {}};
    for (int i = 1; i < 8; i++) moved.Enclose(matrix * Corner(i));
    return moved;
}
