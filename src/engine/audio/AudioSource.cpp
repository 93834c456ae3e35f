#include "engine/audio/AudioSource.h"

#include "engine/audio/AudioOutput.h"

DESCRIBE(AudioSource)
{
    FIELDS(clip, group, volume, pitch, loop, mute, playsWhenEnabled, ignoresListenerPause)
    OPERATIONS(Play, Stop, Pause, GoOn)
    HOLDS(clip, m_voice, m_oneShots)
}

static std::shared_ptr<Voice> Start(AudioSource& source, const Ptr<AudioClip>& clip, float scale, bool isOneShot)
{
    auto voice = std::make_shared<Voice>();
    voice->clip = clip;
    voice->source = &source;
    voice->scale = scale;
    voice->isOneShot = isOneShot;
    AudioOutput::Add(voice);
    return voice;
}

void AudioSource::Play()
{
    if (m_voice) m_voice->over = true;
    m_voice = clip && IsComponentRunning() ? Start(*this, clip, 1, false) : nullptr;
}

void AudioSource::PlayOneShot(const Ptr<AudioClip>& sound, float scale)
{
    std::erase_if(m_oneShots, [](const auto& voice) { return voice->over.load(); });
    if (sound && IsComponentRunning()) m_oneShots.Add(Start(*this, sound, scale, true));
}

void AudioSource::Stop()
{
    if (m_voice) m_voice->over = true;
    for (auto& voice : m_oneShots) voice->over = true;
    m_voice = nullptr;
    m_oneShots.clear();
}

void AudioSource::Pause()
{
    if (m_voice) m_voice->paused = true;
}

void AudioSource::GoOn()
{
    if (m_voice) m_voice->paused = false;
}

bool AudioSource::IsPlaying() const { return m_voice && !m_voice->over && !m_voice->paused; }
bool AudioSource::IsSounding() const
{
    return IsPlaying() || m_oneShots.Any([](const auto& voice) { return !voice->over; });
}
float AudioSource::GetTime() const { return m_voice ? float(m_voice->time) : 0; }

void AudioSource::SetTime(float seconds)
{
    if (m_voice) AudioOutput::MoveTo(*m_voice, seconds);
}

void AudioSource::OnEnabled()
{
    if (playsWhenEnabled) Play();
}

void AudioSource::OnDisabled() { Stop(); }
