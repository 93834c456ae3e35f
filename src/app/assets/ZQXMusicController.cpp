/*
 * Plays one music track at a time through a single audio source and chooses what follows it. Every
 * track goes through Load(), which has one slot: a new request stops the load before it, and the
 * callback decides what to do with the clip or its absence. Init() must come first, because
 * OnFrame() does nothing until then; after that OnFrame() starts a postponed placeholder and asks
 * for the next song when the source falls silent. Volume is stored as a linear setting and reaches
 * the mixer in decibels.
 */
#include "app/assets/ZQXMusicController.h"

#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/OptionalFields.h"
#include "core/ZQXCSUtils.h"
#include "core/ZQXRandom.h"
#include "engine/assets/Resources.h"
#include "engine/audio/AudioSource.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "tutorial/TutorialController.h"

#include <cmath>

static constexpr const char* kMusicVolume = "musicVol";
static const std::string kFolder = "BGM/";

DESCRIBE(PlayList) { FIELDS(ID, list, loop) }

DESCRIBE(ZQXMusicController)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
    TEMPLATE("Prefabs/ZQXMusicController");
    FIELDS(PlaceHolderMusicName, PlayPlaceHolderMusic, PlayList, ftueMusicPath)
    OPTIONAL_FIELDS(RandomPlayList, masterMixer)
}

void ZQXMusicController::OnCreated()
{
    Singleton::OnCreated();
    mAudioSource = &GetObject().GetOrAddComponent<AudioSource>();
    mAudioSource->ignoresListenerPause = true;
}

void ZQXMusicController::Init()
{
    // The mixer has to be settled before the next two steps, which take the group from it and set
    // its volume.
    if (ZQXResourceManager::IsUsingAssetBundles() && LKAssetBundleDownloader::masterMixer())
        masterMixer = LKAssetBundleDownloader::masterMixer();
    if (masterMixer) mAudioSource->group = masterMixer->FindGroup("Music");
    UpdateMusicStatus();
    // While the downloader's own music plays, the placeholder is only noted; OnFrame() loads it
    // when that music has ended.
    if (LKAssetBundleDownloader::IsMusicPlaying()) loadPlaceholderMusic = true;
    else LoadPlaceholder();
    isInitDone = true;
}

// ---- Volume

float ZQXMusicController::GetVolumeInSetting() { return Preferences::GetFloat(MUSIC_VOLUME_KEY, VolumeDefaultValue); }
bool ZQXMusicController::IsMusicDisabled() { return Preferences::GetInt(MUSIC_DISABLED_KEY) != 0; }
float ZQXMusicController::GetDecibelsInSetting() { return LinearToDecibel(IsMusicDisabled() ? 0 : GetVolumeInSetting()); }
// 1 gives 0 dB and 0.5 about -6 dB. Zero has no finite logarithm, so -144 stands for silence.
float ZQXMusicController::LinearToDecibel(float linear) { return linear <= 0 ? -144 : 20 * std::log10(linear); }

void ZQXMusicController::SetMusicVolume(float linear)
{
    Preferences::SetFloat(MUSIC_VOLUME_KEY, linear);
    // While music is disabled the mixer gets -144 dB, yet the stored volume keeps the player's
    // value for later.
    if (masterMixer) masterMixer->SetFloat(kMusicVolume, GetDecibelsInSetting());
}

void ZQXMusicController::SetSfxVolume(float decibels)
{
    if (masterMixer) masterMixer->SetFloat("sfxVol", decibels);
}

void ZQXMusicController::UpdateMusicStatus()
{
    // Must be stored before the volume is set again, since the decibels are worked out from this
    // flag.
    Preferences::SetInt(MUSIC_DISABLED_KEY, ZQXCSUtils::IsMusicPlaying());
    if (const Ref<ZQXMusicController>& music = Instance()) music->SetMusicVolume(GetVolumeInSetting());
}

Routine ZQXMusicController::FadeTo(float decibels)
{
    static constexpr float kDuration = 1; // s
    const Ptr<AudioMixer> mixer = masterMixer;
    if (!mixer) co_return;
    const float start = mixer->GetFloat(kMusicVolume);
    for (float time = Clock::GameDelta(); time < kDuration; time += Clock::GameDelta()) {
        mixer->SetFloat(kMusicVolume, std::lerp(start, decibels, time / kDuration));
        co_await NextFrame();
    }
    // The loop ends short of the target, so the exact value is set here.
    mixer->SetFloat(kMusicVolume, decibels);
}

// ---- Tracks

void ZQXMusicController::Load(const std::string& path, ClipCallback done)
{
    // Any request made in the meantime replaces a placeholder that is still waiting.
    loadPlaceholderMusic = false;
    ZQXResourceManager::StopLoadResourceCoroutine(m_lastLoad);
    m_lastLoad = ZQXResourceManager::StartLooseLoad(path, TypeNameOf<AudioClip>(), [self = Ref(this), done](const Ptr<Asset>& asset) {
        if (!self) return;
        // Cleared before the callback, which may itself call Load(), as the fallback to a play
        // list does; clearing afterwards would wipe out the new load's number.
        self->m_lastLoad = 0;
        done(As<AudioClip>(asset));
    });
}

bool ZQXMusicController::IsLoading() const { return bool(ZQXResourceManager::EnumerateLoadResourceCoroutine(m_lastLoad)); }

void ZQXMusicController::PlayMusic(const Ptr<AudioClip>& clip)
{
    if (!clip) return;
    mAudioSource->clip = clip;
    mAudioSource->Play();
    loadPlaceholderMusic = false;
    // Comes after the new clip is assigned, when the source no longer holds the old one.
    Resources::FreeUnused(); // the track before
}

void ZQXMusicController::PlayLoaded(const Ptr<AudioClip>& clip)
{
    if (!clip) return;
    PlayMusic(clip);
    // Stopped only now that a clip is there, so a failed load doesn't cut off the downloader's
    // music.
    LKAssetBundleDownloader::StopMusic();
    m_silence = m_silentUntil = 0;
}

std::string ZQXMusicController::GetCurrentAudioFileName() const
{
    const std::string path = mAudioSource->clip ? mAudioSource->clip->GetName() : "";
    // Without a slash, rfind() gives npos, and adding 1 wraps to 0, which keeps the whole name.
    return path.substr(path.rfind('/') + 1);
}

void ZQXMusicController::LoadPlaceholder()
{
    loadPlaceholderMusic = false;
    if (PlayPlaceHolderMusic) Load(kFolder + PlaceHolderMusicName, Bind(this, &ZQXMusicController::OnPlaceholderLoaded));
}

void ZQXMusicController::OnPlaceholderLoaded(const Ptr<AudioClip>& clip)
{
    // The setting is public and may have changed during the load, so it is checked again.
    if (clip && PlayPlaceHolderMusic) PlayLoaded(clip);
    else StartPlayListMusic(FrontEndList);
}

void ZQXMusicController::PlayVictoryMusic(bool win)
{
    // Keeps OnFrame() from moving on to a next song when this clip ends; a play list sets it again
    // once its track has arrived.
    mMusicPlaying = false;
    mAudioSource->Stop();
    mAudioSource->loop = false;
    Load(kFolder + (win ? "Victory_01" : "Defeat_01"), Bind(this, &ZQXMusicController::PlayLoaded));
}

void ZQXMusicController::LoadRecruitMusicClip(ClipCallback done) { Load(kFolder + "Music_01", std::move(done)); }

// ---- Play lists

bool ZQXMusicController::HasTracks(int index) const { return index >= 0 && index < PlayList.Count() && !PlayList[index].list.empty(); }

// No track stays in its place.
void ZQXMusicController::Shuffle()
{
    List<std::string>& tracks = PlayList[mCurrentPlaylistIndex].list;
    // Each track swaps with one before it, never with itself: A B C with draws 0 and 0 becomes C B
    // A, then B C A.
    for (int i = tracks.Count() - 1; i > 0; --i) std::swap(tracks[i], tracks[ZQXRandom::GetValue(0, i - 1)]);
}

void ZQXMusicController::StartPlayListMusic(int index)
{
    if (!HasTracks(index)) return;
    mCurrentPlaylistIndex = index;
    mCurrentSoundIndex = 0;
    if (RandomPlayList) Shuffle();
    // Looping changes only when the clip has arrived, so a failed load leaves the current track as
    // it was.
    const auto play = [index](ZQXMusicController& self, const Ptr<AudioClip>& clip) {
        if (!clip) return;
        self.mAudioSource->loop = self.PlayList[index].loop || TutorialController::IsInFirstSteps();
        self.PlayLoaded(clip);
        self.mMusicPlaying = true;
    };
    Load(TutorialController::IsInFirstSteps() ? ftueMusicPath : kFolder + PlayList[index].list[0], Bind(this, play));
}

void ZQXMusicController::NextSong()
{
    if (PlayPlaceHolderMusic || !HasTracks(mCurrentPlaylistIndex) || IsLoading()) return;
    const List<std::string>& tracks = PlayList[mCurrentPlaylistIndex].list;
    // The index moves on before the load, so a track that fails is passed over. After the last one
    // the list is shuffled, even without RandomPlayList.
    if (++mCurrentSoundIndex >= tracks.Count()) {
        // A copy, because Shuffle() reorders the very list that `tracks` refers to.
        const std::string previous = tracks.back();
        Shuffle();
        mCurrentSoundIndex = tracks.Count() > 1 && tracks[0] == previous ? 1 : 0; // never twice in a row
    }
    Load(kFolder + tracks[mCurrentSoundIndex], Bind(this, &ZQXMusicController::OnNextSongLoaded));
}

void ZQXMusicController::OnNextSongLoaded(const Ptr<AudioClip>& clip)
{
    if (clip) return PlayLoaded(clip);
    // Without a network every track fails, so the next one is asked for after a pause that grows.
    static constexpr double kShortest = 2, kLongest = 300; // s
    // Failures in a row give pauses of 2, 4, 8 and so on to 256, then 300 s; PlayLoaded() resets
    // them.
    m_silence = std::clamp(m_silence * 2, kShortest, kLongest);
    m_silentUntil = Clock::Real() + m_silence;
}

void ZQXMusicController::OnFrame()
{
    if (!isInitDone) return;
    if (loadPlaceholderMusic) {
        if (LKAssetBundleDownloader::IsMusicPlaying()) return;
        LoadPlaceholder();
    }
    if (!mMusicPlaying || PlayPlaceHolderMusic || mAudioSource->IsPlaying() || Clock::Real() < m_silentUntil) return;
    if (!HasTracks(mCurrentPlaylistIndex) || IsLoading() || TutorialController::IsInFirstSteps()) return;
    // The flag is used up by the first pass that gets here, which skips the start-up check. The
    // conditions above cover those of NextSong(), so it isn't spent on a call that does nothing.
    if (std::exchange(shouldLoadingMusicAfterHomeScreen, false) || SpindleStartUpScene::IsReadyAndPreloadSceneDone()) NextSong();
}
