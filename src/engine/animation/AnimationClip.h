#pragma once
#include "engine/animation/Curve.h"
#include "engine/animation/Property.h"
#include "engine/assets/Asset.h"
#include "engine/core/ClassInfo.h"

class Transform;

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

// Writes what clips say into an object and those below it, on top of the pose in which it found them.
class Poser {
public:
    // Everything below goes back to its place, too, each time before clips write: a skeleton.
    void AddBones(Transform& top);
    // Back to the pose that was found.
    void Begin();
    // Mixes a clip in. With Fade::All, what it leaves alone and earlier ones changed comes back as well.
    enum class Fade { Own, All };
    void Add(SceneObject& object, const Ptr<AnimationClip>& clip, float normalizedTime, float weight, Fade fade = Fade::Own);
    void Write();
    // Looks again for objects that were missing.
    void FindMissing();

private:
    struct Channel {
        Property property;
        Property::Numbers rest = {}, value = {};
        bool touched = false;
    };
    static constexpr int kMissing = -1;
    const std::vector<int>& ChannelsOf(SceneObject& object, const Ptr<AnimationClip>& clip); // one for each curve
    int ChannelOf(SceneObject& object, std::string_view field);

    std::vector<Channel> m_channels;
    std::unordered_map<Ptr<AnimationClip>, std::vector<int>> m_clips;
};
