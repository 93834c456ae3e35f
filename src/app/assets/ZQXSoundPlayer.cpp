#include "app/assets/ZQXSoundPlayer.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXRandom.h"
#include "engine/audio/AudioSource.h"
#include "engine/system/Preferences.h"

DESCRIBE(SoundArray) { FIELDS(group_name, sounds) }
DESCRIBE(SFXPitchGroup) { FIELDS(group_name, start_pitch, pitch, pitch_max, pitch_step) }
DESCRIBE(ZQXSoundPlayerLoader) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

DESCRIBE(ZQXSoundPlayer)
{
    TEMPLATE("Prefabs/ZQXSoundPlayer");
    FIELDS(ImpactSoundsForRandom, GenericSoundList, SoundArrayList, enable_sound_array_list, SFXPitchGroupList)
    OPTIONAL_FIELDS(ErrorSound, DisableButtonSound, ExpLoopSound)
}

Ref<ZQXSoundPlayer> ZQXSoundPlayer::Instance() { return ZQXSoundPlayerLoader::Find(); }

float ZQXSoundPlayer::GetVolumeInSetting() { return Preferences::GetFloat(SFX_VOLUME_KEY, VolumeDefaultValue); }

void ZQXSoundPlayer::ForceStart()
{
    if (!AudioSources.empty()) return;
    GetObject().GetOrAddComponent<AudioSource>();
    AudioSources = GetComponents<AudioSource>();
    ZQXResourceManager::FixAudioMixers(GetObject());
}

AudioSource& ZQXSoundPlayer::FreeSource(Pool& pool)
{
    for (const Ref<AudioSource>& source : pool)
        if (!source->IsSounding()) return *source;
    AudioSource& source = GetObject().AddComponent<AudioSource>();
    source.group = AudioSources[0]->group;
    source.loop = &pool == &LoopAudioSources;
    pool.Add(&source);
    return source;
}

void ZQXSoundPlayer::StopIn(const Pool& pool, const Ptr<AudioClip>& clip)
{
    for (const Ref<AudioSource>& source : pool)
        if (source && source->clip == clip) source->Stop();
}

void ZQXSoundPlayer::PlayOneShot(const Ptr<AudioClip>& clip, bool randomPitch)
{
    if (!clip) return;
    AudioSource& source = FreeSource(AudioSources);
    if (randomPitch) source.pitch = ZQXRandom::GetValue(0.5f, 1.5f);
    source.PlayOneShot(clip);
}

void ZQXSoundPlayer::ResetRandomPitch()
{
    for (const Ref<AudioSource>& source : AudioSources) source->pitch = 1;
}

void ZQXSoundPlayer::Play(const Ptr<AudioClip>& clip, bool)
{
    if (!clip) return;
    for (const Ref<AudioSource>& source : AudioSources)
        if (source->clip && source->clip->GetName() == clip->GetName() && source->IsPlaying()) return;
    AudioSource& source = FreeSource(AudioSources);
    source.clip = clip;
    source.Play();
}

void ZQXSoundPlayer::StopSound(const Ptr<AudioClip>& clip) { StopIn(AudioSources, clip); }

void ZQXSoundPlayer::PlayLoopSound(const Ptr<AudioClip>& clip)
{
    if (!clip) return;
    AudioSource& source = FreeSource(LoopAudioSources);
    source.clip = clip;
    source.Play();
}

void ZQXSoundPlayer::StopLoopSound(const Ptr<AudioClip>& clip) { StopIn(LoopAudioSources, clip); }

void ZQXSoundPlayer::PlaySpecificSound(const Ptr<AudioClip>& clip, float volume, bool duplicatable)
{
    if (!clip) return;
    for (const Ref<AudioSource>& source : SpecificSounrces)
        if (!duplicatable && source->clip == clip && source->IsPlaying()) return;
    AudioSource& source = FreeSource(SpecificSounrces);
    source.clip = clip;
    source.volume = volume;
    source.Play();
}

void ZQXSoundPlayer::StopAllSpecificSound()
{
    for (const Ref<AudioSource>& source : SpecificSounrces) source->Stop();
}

void ZQXSoundPlayer::PlayOneOf(const List<Ptr<AudioClip>>& clips)
{
    if (!clips.empty()) PlayOneShot(clips[ZQXRandom::GetRandomIndex(clips.Count())]);
}

void ZQXSoundPlayer::PlayIndexedGenericSound(int index)
{
    if (index < 0) return;
    if (enable_sound_array_list && index < SoundArrayList.Count() && !SoundArrayList[index].sounds.empty())
        PlayOneOf(SoundArrayList[index].sounds);
    else if (index < GenericSoundList.Count()) PlayOneShot(GenericSoundList[index]);
}

void ZQXSoundPlayer::PlayRandomImpactSound() { PlayOneOf(ImpactSoundsForRandom); }

float ZQXSoundPlayer::GetSFXPitch(int index)
{
    if (index < 0 || index >= SFXPitchGroupList.Count()) return 1;
    SFXPitchGroup& group = SFXPitchGroupList[index];
    if (group.pitch > group.pitch_max) group.pitch = group.start_pitch;
    return std::exchange(group.pitch, group.pitch + group.pitch_step);
}

void ZQXSoundPlayer::ResetSFXPitchList()
{
    for (SFXPitchGroup& group : SFXPitchGroupList) group.pitch = group.start_pitch;
}
