#include "app/assets/ZQXSoundPlayer.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "engine/audio/AudioSource.h"
#include "core/ZQXRandom.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Preferences.h"

DESCRIBE(ZQXSoundPlayer)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
    FIELD(ErrorSound).Optional();
    FIELD(DisableButtonSound).Optional();
    FIELD(ExpLoopSound).Optional();
    FIELD(ImpactSoundsForRandom);
    FIELD(GenericSoundList);
}

float ZQXSoundPlayer::GetVolumeInSetting() { return Preferences::GetFloat("SFX_Volume", 1); }

AudioSource& ZQXSoundPlayer::FreeSource(Pool& pool)
{
    for (const Ref<AudioSource>& source : pool)
        if (source && !source->IsPlaying()) return *source;
    const Ref<AudioSource> source = GetObject().AddComponent<AudioSource>();
    const Ref<SpindleAssetBundleDownloader>& downloader = SpindleAssetBundleDownloader::Instance();
    if (downloader && downloader->masterMixer) source->group = downloader->masterMixer->FindGroup("SFX");
    source->loop = &pool == &m_loops;
    pool.Add(source);
    return *source;
}
void ZQXSoundPlayer::StopIn(const Pool& pool, const Ptr<AudioClip>& clip)
{
    for (const Ref<AudioSource>& source : pool)
        if (source && source->clip == clip) source->Stop();
}

void ZQXSoundPlayer::PlayOneShot(const Ptr<AudioClip>& clip, bool randomPitch)
{
    if (!clip) return;
    AudioSource& source = FreeSource(m_oneShots);
    if (randomPitch) source.pitch = ZQXRandom::GetValue(0.5f, 1.5f);
    source.PlayOneShot(clip);
}
void ZQXSoundPlayer::ResetRandomPitch()
{
    for (const Ref<AudioSource>& source : m_oneShots) source->pitch = 1;
}
void ZQXSoundPlayer::Play(const Ptr<AudioClip>& clip, bool)
{
    if (!clip) return;
    for (const Ref<AudioSource>& source : m_oneShots)
        if (source->clip && source->clip->GetName() == clip->GetName() && source->IsPlaying()) return;
    AudioSource& source = FreeSource(m_oneShots);
    source.clip = clip;
    source.Play();
}
void ZQXSoundPlayer::StopSound(const Ptr<AudioClip>& clip) { StopIn(m_oneShots, clip); }
void ZQXSoundPlayer::PlayLoopSound(const Ptr<AudioClip>& clip)
{
    if (!clip) return;
    AudioSource& source = FreeSource(m_loops);
    source.clip = clip;
    source.Play();
}
void ZQXSoundPlayer::StopLoopSound(const Ptr<AudioClip>& clip) { StopIn(m_loops, clip); }
void ZQXSoundPlayer::PlaySpecificSound(const Ptr<AudioClip>& clip, float volume, bool duplicatable)
{
    if (!clip) return;
    for (const Ref<AudioSource>& source : m_specifics)
        if (!duplicatable && source->clip == clip && source->IsPlaying()) return;
    AudioSource& source = FreeSource(m_specifics);
    source.clip = clip;
    source.volume = volume;
    source.Play();
}
void ZQXSoundPlayer::StopAllSpecificSound()
{
    for (const Ref<AudioSource>& source : m_specifics) source->Stop();
}

void ZQXSoundPlayer::PlayIndexedGenericSound(int index)
{
    if (index >= 0 && index < GenericSoundList.Count()) PlayOneShot(GenericSoundList[size_t(index)]);
}
void ZQXSoundPlayer::PlayRandomImpactSound()
{
    if (!ImpactSoundsForRandom.empty()) PlayOneShot(ImpactSoundsForRandom[size_t(ZQXRandom::GetRandomIndex(ImpactSoundsForRandom.Count()))]);
}

float ZQXSoundPlayer::GetSFXPitch(int group)
{
    static constexpr int kGroups = 8;
    static constexpr float kHighest = 3, kStep = 0.1f;
    if (group < 0 || group >= kGroups) return 1;
    if (m_pitches.empty()) m_pitches.assign(kGroups, 1);
    float& pitch = m_pitches[size_t(group)];
    if (pitch > kHighest) pitch = 1;
    return std::exchange(pitch, pitch + kStep);
}
void ZQXSoundPlayer::ResetSFXPitchList() { m_pitches.clear(); }
