#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"

class AudioClip;
class AudioMixer;
class AudioSource;

// The music behind the screens, from play lists. Tracks are downloaded one by one when their turn comes; of several that are
// asked for, the last one plays.
class ZQXMusicController : public Singleton<ZQXMusicController> {
    COMPONENT(ZQXMusicController, Singleton<ZQXMusicController>)
public:
    enum PlayListIndex { FrontEndList, BattleList };

    void Init(); // once the content can be downloaded
    static void UpdateMusicStatus(); // after a pause: another application may play music now
    static float GetVolumeInSetting();
    static bool IsMusicDisabled();
    static float LinearToDecibel(float linear);
    void SetMusicVolume(float linear);
    void SetEffectsVolume(float linear); // for now; the settings keep it

    void StartPlayListMusic(int index);
    void RestartMusicPlayList() { StartPlayListMusic(m_list); }
    int GetPlayListIndex() const { return m_list; } // -1: none was started
    void NextSong();
    void PlayVictoryMusic(bool win); // once; no list goes on until one is started
    using ClipCallback = Callback<const Ptr<AudioClip>&>;
    void LoadRecruitMusicClip(ClipCallback done); // for screens that play it themselves
    void RestartMusic() { Fade(true); }           // around advertisements
    void RestartMusicIfNotPlaying() { Fade(true); }
    void StopMusic() { Fade(false); }
    const Ref<AudioSource>& GetMusicSource() const { return m_source; }

    void OnFrame() override;

    // The tracks of each list. One that loops keeps to its first track.
    struct Tracks {
        List<std::string> names;
        bool loop = false;
    };
    List<Tracks> playLists = {{{"Music_01", "Music_02", "Music_03"}}, {{"Battle_01", "Battle_02"}}};
    std::string ftueMusicPath = "BGM/Battle_01"; // until the first steps are done

private:
    void Load(const std::string& path, ClipCallback done);
    void Play(const Ptr<AudioClip>& clip);
    void Shuffle();
    void Fade(bool in);
    Routine FadeTo(float decibel);

    Ptr<AudioMixer> m_mixer;
    Ref<AudioSource> m_source;
    int m_list = -1, m_track = 0;
    int m_request = 0; // the last one
    bool m_isLoading = false, m_advances = true;
};
