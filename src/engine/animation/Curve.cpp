#include "engine/animation/Curve.h"

#include "engine/core/Math.h"
#include "engine/core/Value.h"

#include <algorithm>
#include <cmath>

// ---- Easing: each family is how it begins; ending and both follow by turning that round.

// Four parabolas, each higher than the last.
static float Bounce(float t)
{
    // Seen from the end. Times are in parts of 2.75, the length of all four.
    static constexpr struct {
        float end, middle, lowest;
    } kArcs[] = {{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {INFINITY, 2.625f, 0.984375f}};
    const float time = (1 - t) * 2.75f;
    for (const auto& arc : kArcs)
        if (time < arc.end) return 1 - ((time - arc.middle) * (time - arc.middle) + arc.lowest);
    return 0;
}

static float (*const kBeginnings[])(float) = {
    [](float t) { return 1 - std::cos(t * kPi / 2); },
    [](float t) { return t * t; },
    [](float t) { return t * t * t; },
    [](float t) { return t * t * t * t; },
    Bounce,
};

float At(Ease ease, float t)
{
    t = std::clamp(t, 0.0f, 1.0f);
    if (ease <= Ease::Linear || ease > Ease::BounceInOut) return t;
    int number = int(ease) - 1;
    auto begin = kBeginnings[number / 3];
    if (number % 3 == 0) return begin(t);
    if (number % 3 == 1) return 1 - begin(1 - t);
    return t < 0.5f ? begin(2 * t) / 2 : 1 - begin(2 - 2 * t) / 2;
}

// ---- Curves

Curve::Curve(List<Key> keys) : m_keys(std::move(keys))
{
    std::sort(m_keys.begin(), m_keys.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
}

Curve Curve::Lines(const List<Key>& points)
{
    Curve curve(points);
    auto& keys = curve.m_keys;
    for (size_t i = 1; i < keys.size(); i++) {
        float time = keys[i].time - keys[i - 1].time;
        keys[i - 1].after = keys[i].before = time > 0 ? (keys[i].value - keys[i - 1].value) / time : 0;
    }
    return curve;
}

Curve Curve::Smooth(float fromTime, float from, float toTime, float to) { return Curve({{fromTime, from}, {toTime, to}}); }

float Curve::At(float time) const
{
    if (m_keys.empty()) return 0;
    auto next = std::upper_bound(m_keys.begin(), m_keys.end(), time, [](float t, const Key& key) { return t < key.time; });
    if (next == m_keys.begin()) return next->value;
    const Key& a = *std::prev(next);
    if (next == m_keys.end()) return a.value;
    const Key& b = *next;
    if (std::isinf(a.after) || std::isinf(b.before)) return a.value;

    float length = b.time - a.time;
    float t = (time - a.time) / length, left = 1 - t;
    return a.value * (1 + 2 * t) * left * left + b.value * (3 - 2 * t) * t * t + (a.after * left - b.before * t) * length * t * left;
}

void Curve::ReadField(const Value& from, FieldReader&)
{
    List<Key> keys;
    bool lines = true;
    for (const Value& key : from.List()) {
        auto number = [&key](int i) { return i < key.Count() ? key[i].To<float>() : 0; };
        keys.Add({number(0), number(1), number(2), number(3)});
        lines &= key.Count() == 2;
    }
    *this = lines ? Lines(keys) : Curve(std::move(keys));
}
