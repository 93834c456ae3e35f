#pragma once
#include "engine/animation/Curve.h"
#include "engine/assets/Asset.h"
#include "engine/core/ClassInfo.h"

// One number of one object over time.
struct ClipCurve {
    RECORD(ClipCurve)
    std::string path;  // of the object, below the one that plays the clip
    std::string field; // as Property names it; "scale" with one curve changes all axes
    Curve keys;
};

// Calls an operation on every component beside the animator. It gets the one of these that it wants, or all of them
// when it takes a ClipEvent.
struct ClipEvent {
    RECORD(ClipEvent)
    float time = 0;
    std::string operation;
    int whole = 0;
    float number = 0;
    std::string text;
    Ref<Object> object; // "template:Effects/Hit" for a template

    void CallOn(SceneObject& object) const;
};

// Changes an object and what lies below it over time. A file under content/:
//
//     {"length": 0.3,
//      "curves": [{"path": "Panel", "field": "position.x", "keys": [[0, -200], [0.3, 0]]}, {"field": "alpha", "keys": [[0, 0], [0.3, 1]]}],
//      "events": [{"time": 0.3, "operation": "OnShown"}]}
class AnimationClip : public Asset {
    RECORD(AnimationClip)
public:
    AnimationClip() = default;
    AnimationClip(std::string name, float length) : Asset(std::move(name)), m_length(length) {}

    float GetLength() const { return m_length; } // seconds
    bool Loops() const { return m_loop; }
    const List<ClipCurve>& GetCurves() const { return m_curves; }
    // A normalized time, one step later. It never comes to rest exactly on the end: the events there are called when it is passed.
    static float Advance(float normalized, float step);
    // The time within the clip; after its end the last one, or that of the next round.
    float TimeAt(float normalized) const;
    // Calls what lies from one normalized time up to another, in every round that begins between them.
    void CallEvents(SceneObject& object, float from, float to) const;

private:
    float m_length = 1;
    bool m_loop = false;
    List<ClipCurve> m_curves;
    List<ClipEvent> m_events;
};
