#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"

class AudioClip;
class AudioSource;

// Plays the sounds of the game, each on a source that is free; when all are busy, there is one more.
class ZQXSoundPlayer : public Singleton<ZQXSoundPlayer> {
    COMPONENT(ZQXSoundPlayer, Singleton<ZQXSoundPlayer>)
public:
    static float GetVolumeInSetting();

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

    // Rises with each question, from 1 to 3, until the list is reset: at the start of each turn.
    float GetSFXPitch(int group);
    void ResetSFXPitchList();

    Ptr<AudioClip> ErrorSound, DisableButtonSound, ExpLoopSound;
    List<Ptr<AudioClip>> ImpactSoundsForRandom, GenericSoundList;

private:
    using Pool = List<Ref<AudioSource>>;
    AudioSource& FreeSource(Pool& pool);
    static void StopIn(const Pool& pool, const Ptr<AudioClip>& clip);

    Pool m_oneShots, m_loops, m_specifics;
    List<float> m_pitches; // by group
};
