#pragma once
#include "engine/animation/Property.h"
#include "engine/core/Ptr.h"
#include <unordered_map>
#include <vector>

class AnimationClip;
class Transform;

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
