#pragma once
#include "core/ControllerLoader.h"
#include "engine/core/List.h"

class AudioClip;
class AudioSource;

struct SoundArray {
    RECORD(SoundArray)
    std::string group_name;
    List<Ptr<AudioClip>> sounds; // one of them plays
};

// The pitch of a sound that rises with each repetition.
struct SFXPitchGroup {
    RECORD(SFXPitchGroup)
    std::string group_name;
    float start_pitch = 1, pitch = 1, pitch_max = 3, pitch_step = 0.1f;
};

// Plays the sounds of the game, each on a source that is free; when all are busy, there is one more.
class ZQXSoundPlayer : public Component {
    COMPONENT(ZQXSoundPlayer, Component)
public:
    static constexpr const char* SFX_VOLUME_KEY = "SFX_Volume";
    static constexpr float VolumeMinimumValue = 0, VolumeMaximumValue = 1, VolumeDefaultValue = 1;

    static Ref<ZQXSoundPlayer> Instance(); // none without its loader
    static bool HasInstance() { return bool(Instance()); }
    static float GetVolumeInSetting();
    void ForceStart(); // once

    void PlayOneShot(const Ptr<AudioClip>& clip, bool randomPitch = false);
    void ResetRandomPitch();
    void Play(const Ptr<AudioClip>& clip, bool randomPitch = false); // not again while it plays
    void StopSound(const Ptr<AudioClip>& clip);
    void PlayLoopSound(const Ptr<AudioClip>& clip);
    void StopLoopSound(const Ptr<AudioClip>& clip);
    void PlaySpecificSound(const Ptr<AudioClip>& clip, float volume, bool duplicatable);
    void StopAllSpecificSound();

    void PlayIndexedGenericSound(int index); // animations ask for these two
    void PlayRandomImpactSound();
    void PlayErrorSound() { PlayOneShot(ErrorSound); }
    void PlayDisableButtonSound() { PlayOneShot(DisableButtonSound); }
    void PlayExpBarSound(bool on) { on ? PlayLoopSound(ExpLoopSound) : StopLoopSound(ExpLoopSound); }

    // Rises with each question, up to its top, until the list is reset: at the start of each turn.
    float GetSFXPitch(int group);
    void ResetSFXPitchList();

    void OnCreated() override { ForceStart(); }

    Ptr<AudioClip> ErrorSound, DisableButtonSound, ExpLoopSound;
    List<Ptr<AudioClip>> ImpactSoundsForRandom, GenericSoundList;
    List<SoundArray> SoundArrayList; // by the same indices, where it is enabled
    bool enable_sound_array_list = false;
    List<SFXPitchGroup> SFXPitchGroupList;

private:
    using Pool = List<Ref<AudioSource>>;
    AudioSource& FreeSource(Pool& pool);
    static void StopIn(const Pool& pool, const Ptr<AudioClip>& clip);
    void PlayOneOf(const List<Ptr<AudioClip>>& clips);

    Pool AudioSources, LoopAudioSources, SpecificSounrces; // the last for sounds with a volume of their own
};

CONTROLLER_LOADER(ZQXSoundPlayerLoader, ZQXSoundPlayer, "Prefabs/ZQXSoundPlayer")
