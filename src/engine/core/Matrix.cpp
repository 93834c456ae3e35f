#include "engine/core/Matrix.h"

Matrix Matrix::Place(Vector3 position, Quaternion rotation, Vector3 scale)
{
    if (rotation == Quaternion()) return {{scale.x, 0, 0}, {0, scale.y, 0}, {0, 0, scale.z}, position};
    return {rotation * Vector3(scale.x, 0, 0), rotation * Vector3(0, scale.y, 0), rotation * Vector3(0, 0, scale.z), position};
}

Matrix Matrix::Inverse() const
{
    Vector3 a = y.Cross(z), b = z.Cross(x), c = x.Cross(y);
    float volume = x.Dot(a);
    if (volume == 0) { // something is scaled to nothing: invert what is left of it
        Matrix full = *this;
        if (full.x.Dot(full.x) == 0) full.x = {1, 0, 0};
        if (full.y.Dot(full.y) == 0) full.y = {0, 1, 0};
        if (full.z.Dot(full.z) == 0) full.z = {0, 0, 1};
        return full.x.Dot(full.y.Cross(full.z)) == 0 ? Matrix{.origin = -origin} : full.Inverse();
    }
    a = a / volume, b = b / volume, c = c / volume;
    return {{a.x, b.x, c.x}, {a.y, b.y, c.y}, {a.z, b.z, c.z}, {-a.Dot(origin), -b.Dot(origin), -c.Dot(origin)}};
}
