#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"

class AudioClip;
class AudioMixer;
class AudioSource;

struct PlayList {
    RECORD(PlayList)
    std::string ID;
    List<std::string> list; // tracks in "BGM/"
    bool loop = false;      // keeps to its first track
};

// The music behind the screens, from play lists. Tracks are downloaded one by one when their turn comes; of several that are
// asked for, the last one plays. When a track cannot be had, what plays goes on.
class ZQXMusicController : public Singleton<ZQXMusicController> {
    COMPONENT(ZQXMusicController, Singleton<ZQXMusicController>)
public:
    enum PlayListIndex { FrontEndList, BattleList };
    using ClipCallback = Callback<const Ptr<AudioClip>&>;

    static constexpr const char* MUSIC_VOLUME_KEY = "Music_Volume";
    static constexpr const char* MUSIC_DISABLED_KEY = "Music_Disabled";
    static constexpr float VolumeMinimumValue = 0, VolumeMaximumValue = 1, VolumeDefaultValue = 1;

    void Init(); // once the content can be downloaded

    static void UpdateMusicStatus(); // after a pause: another application may play music now
    static float GetVolumeInSetting();
    static bool IsMusicDisabled();
    static float GetDecibelsInSetting(); // silence while it is disabled
    static float LinearToDecibel(float linear);
    void SetMusicVolume(float linear);
    void SetSfxVolume(float decibels); // not stored; the settings screen does that

    void StartPlayListMusic(int index);
    void RestartMusicPlayList() { StartPlayListMusic(mCurrentPlaylistIndex); }
    void NextSong();
    void PlayVictoryMusic(bool win);              // once; no list goes on until one is started
    void LoadRecruitMusicClip(ClipCallback done); // for screens that play it themselves
    void PlayMusic(const Ptr<AudioClip>& clip);

    // Fades around advertisements; the track runs on.
    void RestartMusic() { StartRoutine(FadeTo(GetDecibelsInSetting())); }
    void RestartMusicIfNotPlaying() { RestartMusic(); }
    void StopMusic() { StartRoutine(FadeTo(LinearToDecibel(0))); }

    std::string GetCurrentAudioFileName() const;
    const Ref<AudioSource>& GetMusicSource() const { return mAudioSource; }
    int GetCurrentPlayListIndex() const { return mCurrentPlaylistIndex; }

    void OnCreated() override;
    void OnFrame() override;

    Ptr<AudioMixer> masterMixer;
    std::string PlaceHolderMusicName;
    bool PlayPlaceHolderMusic = true; // lists don't go on by themselves then
    List<::PlayList> PlayList;
    bool RandomPlayList = false;
    std::string ftueMusicPath;                                   // until the first steps are done
    static inline bool shouldLoadingMusicAfterHomeScreen = true; // a run's first track needn't wait for the start-up

private:
    void Load(const std::string& path, ClipCallback done);
    bool IsLoading() const;
    void LoadPlaceholder();
    void OnPlaceholderLoaded(const Ptr<AudioClip>& clip);
    void OnNextSongLoaded(const Ptr<AudioClip>& clip);
    void PlayLoaded(const Ptr<AudioClip>& clip);
    bool HasTracks(int index) const;
    void Shuffle();
    Routine FadeTo(float decibels);

    Ref<AudioSource> mAudioSource;
    int mCurrentPlaylistIndex = 0, mCurrentSoundIndex = 0;
    int m_lastLoad = 0;
    double m_silentUntil = 0, m_silence = 0; // s, after tracks that could not be had
    bool loadPlaceholderMusic = false, isInitDone = false, mMusicPlaying = true;
};
