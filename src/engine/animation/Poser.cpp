#include "engine/animation/Poser.h"
#include "engine/animation/AnimationClip.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include <algorithm>

int Poser::ChannelOf(SceneObject& object, std::string_view field)
{
    Property property(object, field);
    if (!property) return kMissing;
    auto known = std::find_if(m_channels.begin(), m_channels.end(), [&](const Channel& channel) { return channel.property == property; });
    if (known != m_channels.end()) return int(known - m_channels.begin());
    Channel channel{property};
    property.Read(channel.rest);
    std::copy(std::begin(channel.rest), std::end(channel.rest), channel.value);
    m_channels.push_back(channel);
    return int(m_channels.size()) - 1;
}

const std::vector<int>& Poser::ChannelsOf(SceneObject& object, const Ptr<AnimationClip>& clip)
{
    auto [found, isNew] = m_clips.try_emplace(clip);
    if (isNew) {
        for (const ClipCurve& curve : clip->GetCurves()) {
            Ref<SceneObject> target = curve.path.empty() ? Ref<SceneObject>(&object) : FindChild(object, curve.path);
            found->second.push_back(target ? ChannelOf(*target, curve.field) : kMissing);
        }
    }
    return found->second;
}

void Poser::FindMissing()
{
    std::erase_if(
        m_clips, [](const auto& clip) { return std::find(clip.second.begin(), clip.second.end(), kMissing) != clip.second.end(); });
}

void Poser::AddBones(Transform& top)
{
    for (const char* field : {"position", "rotation", "scale"}) ChannelOf(top.GetObject(), field);
    for (SceneObject* child : top.GetObject().ChildrenInPlace()) AddBones(child->GetTransform());
}

void Poser::Begin()
{
    for (Channel& channel : m_channels) std::copy(std::begin(channel.rest), std::end(channel.rest), channel.value);
}

void Poser::Add(SceneObject& object, const Ptr<AnimationClip>& clip, float normalizedTime, float weight, Fade fade)
{
    weight = std::clamp(weight, 0.0f, 1.0f);
    auto mix = [weight](float& value, float other) { value += (other - value) * weight; };
    static const std::vector<int> kNone;
    const std::vector<int>& channels = clip ? ChannelsOf(object, clip) : kNone;
    for (size_t i = 0; i < channels.size(); i++) {
        if (channels[i] == kMissing) continue;
        Channel& channel = m_channels[size_t(channels[i])];
        float value = clip->GetCurves()[i].keys.At(clip->TimeAt(normalizedTime));
        for (int part = 0; part < channel.property.Count(); part++) mix(channel.value[part], value);
        channel.touched = true;
    }
    for (Channel& channel : m_channels) {
        if (fade == Fade::All && !channel.touched)
            for (int part = 0; part < channel.property.Count(); part++) mix(channel.value[part], channel.rest[part]);
        channel.touched = false;
    }
}

void Poser::Write()
{
    for (Channel& channel : m_channels) channel.property.Write(channel.value);
}
