#pragma once
#include "core/Singleton.h"

// The music behind the screens, from play lists.
class ZQXMusicController : public Singleton<ZQXMusicController> {
    COMPONENT(ZQXMusicController, Singleton<ZQXMusicController>)
public:
    void Init();
    static void UpdateMusicStatus(); // after a pause: another application may play music now
    static float GetVolumeInSetting();
    static float LinearToDecibel(float linear);
    void SetMusicVolume(float linear);
    void SetEffectsVolume(float linear);
    void StartPlayListMusic(int index);
    int GetPlayListIndex() const; // -1: none plays
    void PlayVictoryMusic(bool win);
    void RestartMusic();
    void RestartMusicIfNotPlaying();
    void StopMusic();
};
