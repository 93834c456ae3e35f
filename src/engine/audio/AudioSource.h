#pragma once
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/scene/Component.h"

struct Voice;

// Plays sounds. Without a sound device they still take their time.
class AudioSource : public Component {
    COMPONENT(AudioSource, Component)
public:
    Ptr<AudioClip> clip; // without one Play does nothing
    Ptr<AudioGroup> group;
    float volume = 1; // read in every frame, as are the following
    float pitch = 1;
    bool loop = false;
    bool mute = false;
    bool playsWhenEnabled = false;
    bool ignoresListenerPause = false;

    void Play(); // from its beginning
    void Stop(); // one-shots, too
    void Pause();
    void GoOn();             // after a pause
    bool IsPlaying() const;  // one-shots don't count
    bool IsSounding() const; // here they do
    float GetTime() const;   // of the clip, in seconds
    void SetTime(float seconds);
    // Beside whatever plays, and to its end.
    void PlayOneShot(const Ptr<AudioClip>& sound, float scale = 1);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::shared_ptr<Voice> m_voice;
    List<std::shared_ptr<Voice>> m_oneShots;
};

// The player's ears.
class AudioListener {
public:
    static bool IsPaused();
    static void SetPaused(bool paused);
};
