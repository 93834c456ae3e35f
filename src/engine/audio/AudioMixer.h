#pragma once
#include "engine/assets/Asset.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"

class AudioMixer;

// Where sources send their sound: "Music", "SFX".
class AudioGroup : public Asset {
public:
    AudioGroup(std::string name, AudioMixer* mixer);
    float GetGain() const;   // 1 leaves the sound as it is
    float GetCutOff() const; // Hz; what is higher is left out. 0 for none

private:
    friend class AudioMixer;
    AudioMixer* m_mixer; // none once it is gone
    std::string m_volume, m_lowPass;
};

// Groups by name, and numbers by name that steer them: "musicVol" and "sfxVol" in dB, "musicLPF" and "sfxLPF" in Hz.
// A number belongs to the group whose name it begins with.
class AudioMixer : public Asset {
public:
    explicit AudioMixer(std::string name = "Master");
    ~AudioMixer() override;

    Ptr<AudioGroup> FindGroup(std::string_view name) const; // also by a part of the name
    bool SetFloat(std::string_view name, float value);      // false when there is no such number
    float GetFloat(std::string_view name) const;

private:
    List<Ptr<AudioGroup>> m_groups;
    Map<std::string, float> m_numbers;
};
