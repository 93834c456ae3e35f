#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"

class FieldReader;
class Value;

// How a change gathers and loses speed on its way from 0 to 1.
ENUM(Ease, Linear = 0, SineIn, SineOut, SineInOut, QuadIn, QuadOut, QuadInOut, CubicIn, CubicOut, CubicInOut, QuartIn, QuartOut, QuartInOut,
    BounceIn, BounceOut, BounceInOut)
float At(Ease ease, float progress);

// A value over time, by keys with tangents; before the first key and after the last one it stays as there.
// In templates a list of keys, [time, value] or [time, value, tangent before, tangent after]; without tangents lines
// lead from key to key.
class Curve {
public:
    struct Key {
        float time = 0, value = 0;
        float before = 0, after = 0; // slopes; an infinite one makes the value jump at the next key
    };

    Curve() = default;
    explicit Curve(List<Key> keys);
    static Curve Lines(const List<Key>& points); // with the tangents that make straight lines
    static Curve Smooth(float fromTime, float from, float toTime, float to);

    bool IsEmpty() const { return m_keys.empty(); }
    const List<Key>& Keys() const { return m_keys; }
    float Length() const { return m_keys.empty() ? 0 : m_keys.back().time; }
    float At(float time) const; // 0 without keys

    void ReadField(const Value& from, FieldReader& reader);

private:
    List<Key> m_keys;
};
