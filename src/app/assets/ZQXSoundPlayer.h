#pragma once
#include "core/Singleton.h"

class AudioClip;

// Plays the sounds of the game.
class ZQXSoundPlayer : public Singleton<ZQXSoundPlayer> {
    COMPONENT(ZQXSoundPlayer, Singleton<ZQXSoundPlayer>)
public:
    void Play(const Ptr<AudioClip>& clip, bool loop);
    void PlayOneShot(const Ptr<AudioClip>& clip, bool randomPitch = false);
    void PlayErrorSound();
};
