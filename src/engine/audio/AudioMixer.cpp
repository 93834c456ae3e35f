#include "engine/audio/AudioMixer.h"

#include "engine/assets/Content.h"

#include <cmath>

static const float kEverything = 22000; // Hz, as high as a filter can be set
static const char* const kGroups[] = {"Master", "Music", "SFX"};

// There is one kind of mixer, so it needs no file.
static const bool s_known =
    Content::AddKind("AudioMixer", [](std::string_view path) -> Ptr<Asset> { return New<AudioMixer>(std::string(path)); });
static const bool s_groupKnown = Content::AddKind("AudioGroup", [](std::string_view path) -> Ptr<Asset> { // "Mixers/Master/SFX"
    size_t slash = path.rfind('/');
    if (slash == path.npos) return nullptr;
    Ptr<AudioMixer> mixer = As<AudioMixer>(Content::Find("AudioMixer", path.substr(0, slash)));
    return mixer ? mixer->FindGroup(path.substr(slash + 1)) : nullptr;
});

static std::string Lower(std::string text)
{
    for (char& c : text) c = char(std::tolower(c));
    return text;
}

AudioGroup::AudioGroup(std::string name, AudioMixer* mixer)
    : Asset(name), m_mixer(mixer), m_volume(Lower(name) + "Vol"), m_lowPass(Lower(name) + "LPF")
{
}

float AudioGroup::GetGain() const
{
    float decibels = m_mixer ? m_mixer->GetFloat(m_volume) + (GetName() == "Master" ? 0 : m_mixer->GetFloat("masterVol")) : 0;
    return decibels <= -80 ? 0 : std::pow(10.0f, decibels / 20);
}

float AudioGroup::GetCutOff() const
{
    float hertz = m_mixer ? m_mixer->GetFloat(m_lowPass) : kEverything;
    return hertz >= kEverything ? 0 : hertz;
}

AudioMixer::AudioMixer(std::string name) : Asset(std::move(name))
{
    for (const char* group : kGroups) {
        m_groups.Add(New<AudioGroup>(group, this));
        m_numbers.Set(m_groups.back()->m_volume, 0);
        m_numbers.Set(m_groups.back()->m_lowPass, kEverything);
    }
}

AudioMixer::~AudioMixer()
{
    for (const Ptr<AudioGroup>& group : m_groups) group->m_mixer = nullptr;
}

Ptr<AudioGroup> AudioMixer::FindGroup(std::string_view name) const
{
    return m_groups.Find([name](const Ptr<AudioGroup>& group) { return group->GetName().find(name) != std::string::npos; });
}

bool AudioMixer::SetFloat(std::string_view name, float value)
{
    float* number = m_numbers.Find(name);
    if (number) *number = value;
    return number != nullptr;
}

float AudioMixer::GetFloat(std::string_view name) const { return m_numbers.Get(name); }
