#include "engine/core/Math.h"

#include <charconv>

Vector3 Vector3::Normalized() const
{
    float length = Length();
    return length > 1e-5f ? *this / length : Vector3();
}

Quaternion Quaternion::operator*(Quaternion o) const
{
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z, w * o.z + z * o.w + x * o.y - y * o.x,
        w * o.w - x * o.x - y * o.y - z * o.z};
}
Vector3 Quaternion::operator*(Vector3 v) const
{
    Vector3 axis(x, y, z), t = axis.Cross(v) * 2;
    return v + t * w + axis.Cross(t);
}
Quaternion Quaternion::Around(Vector3 axis, float degrees)
{
    Vector3 a = axis.Normalized() * std::sin(ToRadians(degrees) / 2);
    return {a.x, a.y, a.z, std::cos(ToRadians(degrees) / 2)};
}
Quaternion Quaternion::FromEuler(Vector3 d) { return Around({0, 1, 0}, d.y) * Around({1, 0, 0}, d.x) * Around({0, 0, 1}, d.z); }

Vector3 Quaternion::ToEuler() const
{
    float sinX = std::clamp(2 * (w * x - y * z), -1.0f, 1.0f);
    Vector3 radians(std::asin(sinX), 0, 0);
    if (std::abs(sinX) < 0.99999f) {
        radians.y = std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y));
        radians.z = std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z));
    } else { // looking straight up or down: y and z turn around the same axis
        radians.y = std::atan2(-2 * (x * z - w * y), 1 - 2 * (y * y + z * z));
    }
    auto turn = [](float r) {
        float degrees = ToDegrees(r);
        return degrees < 0 ? degrees + 360 : degrees;
    };
    return {turn(radians.x), turn(radians.y), turn(radians.z)};
}

Quaternion Quaternion::LookAlong(Vector3 forward, Vector3 up)
{
    forward = forward.Normalized();
    if (forward == Vector3()) return {};
    float yaw = ToDegrees(std::atan2(forward.x, forward.z)), pitch = -ToDegrees(std::asin(std::clamp(forward.y, -1.0f, 1.0f)));
    Quaternion look = Around({0, 1, 0}, yaw) * Around({1, 0, 0}, pitch);
    Vector3 wanted = look.Inverse() * up; // roll so that `up` lies above
    return look * Around({0, 0, 1}, ToDegrees(std::atan2(-wanted.x, wanted.y)));
}

Quaternion Slerp(Quaternion from, Quaternion to, float t)
{
    t = std::clamp(t, 0.0f, 1.0f);
    float dot = from.x * to.x + from.y * to.y + from.z * to.z + from.w * to.w;
    if (dot < 0) { // the same rotation, by the shorter way
        to = {-to.x, -to.y, -to.z, -to.w};
        dot = -dot;
    }
    float a = 1 - t, b = t;
    if (dot < 0.9995f) {
        float angle = std::acos(dot);
        a = std::sin(a * angle) / std::sin(angle);
        b = std::sin(b * angle) / std::sin(angle);
    }
    Quaternion q{from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b, from.w * a + to.w * b};
    float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    return {q.x / length, q.y / length, q.z / length, q.w / length};
}

bool Color::TryParse(std::string_view text, Color& color)
{
    if (text.starts_with('#')) text.remove_prefix(1);
    if (text.size() != 3 && text.size() != 4 && text.size() != 6 && text.size() != 8) return false;
    size_t digits = text.size() > 4 ? 2 : 1;
    float parts[4] = {1, 1, 1, 1};
    for (size_t i = 0; i * digits < text.size(); ++i) {
        const char* first = text.data() + i * digits;
        unsigned value = 0;
        if (std::from_chars(first, first + digits, value, 16).ptr != first + digits) return false;
        parts[i] = float(digits == 1 ? value * 17 : value) / 255;
    }
    color = {parts[0], parts[1], parts[2], parts[3]};
    return true;
}

Rect Intersection(const Rect& a, const Rect& b)
{
    float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::max(0.0f, std::min(a.Right(), b.Right()) - x), std::max(0.0f, std::min(a.Top(), b.Top()) - y)};
}
Rect Union(const Rect& a, const Rect& b)
{
    float x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.Right(), b.Right()) - x, std::max(a.Top(), b.Top()) - y};
}
