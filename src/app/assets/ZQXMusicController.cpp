#include "app/assets/ZQXMusicController.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/ZQXCSUtils.h"
#include "engine/audio/AudioSource.h"
#include "core/ZQXRandom.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "tutorial/TutorialController.h"

#include <cmath>

DESCRIBE(ZQXMusicController) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

static constexpr const char *kVolume = "Music_Volume", *kDisabled = "Music_Disabled";

// ---- Volume

float ZQXMusicController::GetVolumeInSetting() { return Preferences::GetFloat(kVolume, 1); }
bool ZQXMusicController::IsMusicDisabled() { return Preferences::GetInt(kDisabled) != 0; }
float ZQXMusicController::LinearToDecibel(float linear) { return linear == 0 ? -144 : 20 * std::log10(linear); }
void ZQXMusicController::SetMusicVolume(float linear)
{
    Preferences::SetFloat(kVolume, linear);
    if (m_mixer) m_mixer->SetFloat("musicVol", LinearToDecibel(IsMusicDisabled() ? 0 : linear));
}
void ZQXMusicController::SetEffectsVolume(float linear)
{
    if (m_mixer) m_mixer->SetFloat("sfxVol", LinearToDecibel(linear));
}
void ZQXMusicController::UpdateMusicStatus()
{
    Preferences::SetInt(kDisabled, ZQXCSUtils::IsMusicPlaying());
    if (const Ref<ZQXMusicController>& music = Instance()) music->SetMusicVolume(GetVolumeInSetting());
}

void ZQXMusicController::Fade(bool in) { StartRoutine(FadeTo(LinearToDecibel(in && !IsMusicDisabled() ? GetVolumeInSetting() : 0))); }
Routine ZQXMusicController::FadeTo(float decibel)
{
    static constexpr float kDuration = 1; // s
    const Ptr<AudioMixer> mixer = m_mixer;
    if (!mixer) co_return;
    const float start = mixer->GetFloat("musicVol");
    for (float time = 0; time < kDuration; time += Clock::GameDelta()) {
        mixer->SetFloat("musicVol", start + (decibel - start) * time / kDuration);
        co_await NextFrame();
    }
    mixer->SetFloat("musicVol", decibel);
}

// ---- Tracks

void ZQXMusicController::Init()
{
    if (const Ref<SpindleAssetBundleDownloader>& downloader = SpindleAssetBundleDownloader::Instance()) m_mixer = downloader->masterMixer;
    m_source = GetComponent<AudioSource>();
    if (!m_source) m_source = GetObject().AddComponent<AudioSource>();
    m_source->ignoresListenerPause = m_source->ignoresListenerVolume = true;
    if (m_mixer) m_source->group = m_mixer->FindGroup("Music");
    UpdateMusicStatus();
}

void ZQXMusicController::Load(const std::string& path, ClipCallback done)
{
    const int request = ++m_request;
    m_isLoading = true;
    ZQXResourceManager::StartLoad(path, std::string(TypeNameOf<AudioClip>()), LKAssetBundleDownloader::GetOnDemandLooseAssetBundleName(path),
        {.type = AssetBundleType::OnDemandLoose}, [self = Ref<ZQXMusicController>(this), request, done](const Ptr<Asset>& asset) {
            if (!self || self->m_request != request) return;
            self->m_isLoading = false;
            done(As<AudioClip>(asset));
        });
}
void ZQXMusicController::Play(const Ptr<AudioClip>& clip)
{
    if (!clip || !m_source) return; // the music that plays goes on
    m_source->clip = clip;
    m_source->Play();
}

void ZQXMusicController::Shuffle()
{
    List<std::string>& tracks = playLists[size_t(m_list)].names;
    for (int i = tracks.Count() - 1; i > 0; --i) std::swap(tracks[size_t(i)], tracks[size_t(ZQXRandom::GetValue(0, i - 1))]);
}

static bool IsInFirstSteps() { return TutorialController::Instance() && !TutorialController::IsFTUEComplete(); }

void ZQXMusicController::StartPlayListMusic(int index)
{
    if (index < 0 || index >= playLists.Count() || playLists[size_t(index)].names.empty()) return;
    m_list = index;
    m_track = 0;
    const Tracks& list = playLists[size_t(index)];
    Load(IsInFirstSteps() ? ftueMusicPath : "BGM/" + list.names[0], [this, loop = list.loop || IsInFirstSteps()](const Ptr<AudioClip>& clip) {
        if (!clip) return;
        if (m_source) m_source->loop = loop;
        Play(clip);
        m_advances = true;
    });
}

void ZQXMusicController::NextSong()
{
    if (m_list < 0 || m_list >= playLists.Count() || m_isLoading) return;
    const List<std::string>& tracks = playLists[size_t(m_list)].names;
    if (tracks.empty()) return;
    const std::string previous = tracks[size_t(m_track)];
    if (++m_track >= tracks.Count()) {
        Shuffle();
        m_track = tracks.Count() > 1 && tracks[0] == previous ? 1 : 0; // never twice in a row
    }
    Load("BGM/" + tracks[size_t(m_track)], [this](const Ptr<AudioClip>& clip) {
        Play(clip);
        m_advances = clip != nullptr; // without tracks, asking on in every frame would keep the network busy
    });
}
void ZQXMusicController::OnFrame()
{
    if (!m_advances || !m_source || !m_source->clip || m_source->IsPlaying() || m_isLoading || IsInFirstSteps()) return;
    if (SpindleStartUpScene::IsReadyAndPreloadSceneDone()) NextSong();
}

void ZQXMusicController::PlayVictoryMusic(bool win)
{
    m_advances = false;
    if (m_source) {
        m_source->Stop();
        m_source->loop = false;
    }
    Load(win ? "BGM/Victory_01" : "BGM/Defeat_01", [this](const Ptr<AudioClip>& clip) { Play(clip); });
}
void ZQXMusicController::LoadRecruitMusicClip(ClipCallback done) { Load("BGM/Music_01", std::move(done)); }
