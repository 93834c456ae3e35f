#include "engine/audio/AudioClip.h"

#include "engine/assets/Content.h"
#include "engine/audio/Score.h"
#include "engine/core/Log.h"

#include <SDL.h>

// SDL looks at the processor when it is first asked, and tells whoever asks meanwhile that it can do nothing: without this a sound that
// one thread reads while another starts to play was now and then "not readable".
[[maybe_unused]] static const bool s_processorIsKnown = SDL_HasSSE2();

static const bool s_known = Content::AddKind("AudioClip", [](std::string_view path) -> Ptr<Asset> {
    std::string bytes;
    if (Content::Read(path, ".wav", bytes)) {
        if (Ptr<AudioClip> clip = AudioClip::ReadWave(std::string(path), bytes)) return clip;
    } else if (Content::Read(path, ".score", bytes)) {
        if (std::optional<Score> score = Score::Read(bytes)) return New<AudioClip>(std::string(path), std::move(*score));
    } else {
        return nullptr;
    }
    Log(Severity::Error, "no readable sound", path);
    return nullptr;
});

AudioClip::AudioClip(std::string name, Score score)
    : Asset(std::move(name)),
      m_rate(Instrument::kRate),
      m_count(size_t(score.GetLength() * m_rate)),
      m_loop(size_t(score.GetWrittenLength() * m_rate)),
      m_score(std::make_shared<Score>(std::move(score)))
{
}

void AudioClip::Read(size_t first, std::span<float> samples) const
{
    if (m_score) return m_score->Render(first, samples);
    size_t at = first * 2;
    for (float& sample : samples) sample = at < m_samples.size() ? m_samples[at++] / 32768.0f : 0;
}

Ptr<AudioClip> AudioClip::Silence(std::string name, float seconds)
{
    const int rate = 8000;
    return New<AudioClip>(std::move(name), rate, std::vector<int16_t>(size_t(seconds * rate) * 2));
}

Ptr<AudioClip> AudioClip::ReadWave(std::string name, const std::string& bytes)
{
    SDL_AudioSpec spec;
    Uint8* data = nullptr;
    Uint32 length = 0;
    if (bytes.size() > INT32_MAX || !SDL_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1, &spec, &data, &length))
        return nullptr;
    SDL_AudioStream* stream = SDL_NewAudioStream(spec.format, spec.channels, spec.freq, AUDIO_S16SYS, 2, spec.freq);
    std::vector<int16_t> samples;
    if (stream && SDL_AudioStreamPut(stream, data, int(length)) == 0 && SDL_AudioStreamFlush(stream) == 0) {
        samples.resize(size_t(SDL_AudioStreamAvailable(stream)) / sizeof(int16_t));
        SDL_AudioStreamGet(stream, samples.data(), int(samples.size() * sizeof(int16_t)));
    }
    SDL_FreeAudioStream(stream);
    SDL_FreeWAV(data);
    return samples.empty() ? nullptr : New<AudioClip>(std::move(name), spec.freq, std::move(samples));
}
