#pragma once
#include "engine/core/ClassInfo.h"
#include <cmath>

constexpr float kPi = 3.14159265358979f;
constexpr float ToRadians(float degrees) { return degrees * (kPi / 180); }
constexpr float ToDegrees(float radians) { return radians * (180 / kPi); }
constexpr float Lerp(float from, float to, float t) { return from + (to - from) * std::clamp(t, 0.0f, 1.0f); }

struct Vector2 {
    static constexpr FieldKind kFieldKind = FieldKind::Vector2;
    float x = 0, y = 0;

    constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vector2 operator*(Vector2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    constexpr bool operator==(const Vector2&) const = default;
    float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vector3 {
    static constexpr FieldKind kFieldKind = FieldKind::Vector3;
    float x = 0, y = 0, z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vector3(Vector2 v) : x(v.x), y(v.y) {}
    constexpr operator Vector2() const { return {x, y}; }
    constexpr Vector3 operator+(Vector3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vector3 operator-(Vector3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vector3 operator*(Vector3 o) const { return {x * o.x, y * o.y, z * o.z}; } // by axis
    constexpr Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vector3& operator+=(Vector3 o) { return *this = *this + o; }
    constexpr Vector3& operator-=(Vector3 o) { return *this = *this - o; }
    constexpr bool operator==(const Vector3&) const = default;
    float Length() const { return std::sqrt(Dot(*this)); }
    Vector3 Normalized() const;
    constexpr float Dot(Vector3 o) const { return x * o.x + y * o.y + z * o.z; }
    constexpr Vector3 Cross(Vector3 o) const { return {y * o.z - z * o.y, z * o.x - x * o.z, x * o.y - y * o.x}; }
};
inline float Distance(Vector2 a, Vector2 b) { return (a - b).Length(); }
inline float Distance(Vector3 a, Vector3 b) { return (a - b).Length(); }
constexpr Vector2 Lerp(Vector2 a, Vector2 b, float t) { return a + (b - a) * std::clamp(t, 0.0f, 1.0f); }
constexpr Vector3 Lerp(Vector3 a, Vector3 b, float t) { return a + (b - a) * std::clamp(t, 0.0f, 1.0f); }

// A rotation. Euler angles are degrees, applied around z, then x, then y; z points away from the viewer.
struct Quaternion {
    static constexpr FieldKind kFieldKind = FieldKind::Quaternion;
    float x = 0, y = 0, z = 0, w = 1;

    static Quaternion FromEuler(Vector3 degrees);
    static Quaternion Around(Vector3 axis, float degrees);
    static Quaternion LookAlong(Vector3 forward, Vector3 up = {0, 1, 0});
    Vector3 ToEuler() const; // each from 0 to 360
    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
    Quaternion operator*(Quaternion o) const; // first o, then this
    Vector3 operator*(Vector3 v) const;
    constexpr bool operator==(const Quaternion&) const = default;
};
Quaternion Slerp(Quaternion from, Quaternion to, float t);

struct Color {
    static constexpr FieldKind kFieldKind = FieldKind::Color;
    float r = 1, g = 1, b = 1, a = 1;

    static constexpr Color FromBytes(int r, int g, int b, int a = 255)
    {
        return {float(r) / 255, float(g) / 255, float(b) / 255, float(a) / 255};
    }
    // "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA", with or without the sign.
    static bool TryParse(std::string_view text, Color& color);
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
    constexpr bool operator==(const Color&) const = default;
};
constexpr Color Lerp(Color a, Color b, float t)
{
    t = std::clamp(t, 0.0f, 1.0f);
    return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}

// From its lower left corner; y points up.
struct Rect {
    static constexpr FieldKind kFieldKind = FieldKind::Rect;
    float x = 0, y = 0, width = 0, height = 0;

    constexpr float Right() const { return x + width; }
    constexpr float Top() const { return y + height; }
    constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
    constexpr bool operator==(const Rect&) const = default;
};
Rect Intersection(const Rect& a, const Rect& b); // of size 0 when they don't meet
Rect Union(const Rect& a, const Rect& b);
