#include "engine/audio/AudioOutput.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/Math.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"

#include <algorithm>
#include <mutex>
#include <SDL.h>

static std::vector<std::shared_ptr<Voice>> s_voices;
static std::mutex s_lock; // of the voices, between game and device
static SDL_AudioDeviceID s_device = 0;
static Ptr<AudioGroup> s_commonGroup;
static bool s_wasMixed = false;  // since the last frame; tests listen without a device
static bool s_paused = false;    // by the game
static bool s_wasPaused = false; // with the whole program

void AudioOutput::SetCommonGroup(Ptr<AudioGroup> group) { s_commonGroup = std::move(group); }

bool AudioListener::IsPaused() { return s_paused; }
void AudioListener::SetPaused(bool paused) { s_paused = paused; }

// Opened for the first sound, and only for a game that is seen.
static void OpenDevice()
{
    static bool tried = false;
    if (tried || !App::GetWindow()) return;
    tried = true;
    SDL_AudioSpec spec{};
    spec.freq = AudioOutput::kRate;
    spec.format = AUDIO_F32SYS;
    spec.channels = 2;
    spec.samples = 1024;
    spec.callback = [](void*, Uint8* bytes, int length) {
        AudioOutput::Mix({reinterpret_cast<float*>(bytes), size_t(length) / sizeof(float)});
    };
    // Without a device the system's own library would fill the terminal with complaints.
    const bool isThere = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && SDL_GetNumAudioDevices(0) != 0;
    if (isThere) s_device = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
    if (s_device) SDL_PauseAudioDevice(s_device, 0);
    else LogWarning(std::string("The game is silent: ") + (isThere ? SDL_GetError() : "no sound device was found"));
}

static void CloseDevice()
{
    if (s_device) SDL_CloseAudioDevice(s_device);
    s_device = 0;
}

// Takes over what the game has changed on a source.
static void Follow(Voice& voice)
{
    const AudioSource* source = voice.source.get();
    if (!source) {
        voice.over = true;
        return;
    }
    bool silent = voice.paused || source->mute || (s_paused && !source->ignoresListenerPause);
    voice.gain = silent ? 0 : std::max(source->volume, 0.0f) * voice.scale;
    const AudioGroup* const group = source->group ? source->group.get() : s_commonGroup.get();
    if (group) voice.gain *= group->GetGain();
    const float cutOff = group ? group->GetCutOff() : 0;
    voice.lowPass = cutOff > 0 ? 1 - std::exp(-2 * kPi * cutOff / AudioOutput::kRate) : 1;
    voice.loop = source->loop && !voice.isOneShot;
    bool moves = !voice.paused && (!s_paused || source->ignoresListenerPause);
    voice.step = moves ? source->pitch * float(voice.clip->GetRate()) / AudioOutput::kRate : 0;
}

static void AdvanceVoices()
{
    // The device was silent during a pause, which the first frame after it counts as time.
    double seconds = std::exchange(s_wasPaused, false) ? 0 : Clock::UnscaledDelta();
    std::lock_guard hold(s_lock);
    for (auto& voice : s_voices) {
        if (!voice->over) Follow(*voice);
        if (voice->over) continue;
        const double length = voice->Length() / voice->clip->GetRate();
        voice->time += seconds * voice->step * AudioOutput::kRate / voice->clip->GetRate();
        if (voice->loop) voice->time = length > 0 ? std::fmod(voice->time, length) : 0;
        else voice->over = voice->time >= length - 1e-6;
        voice->ringsOut = voice->over && voice->step > 0; // one long frame would swallow a click
    }
    const bool isHeard = std::exchange(s_wasMixed, false) || s_device;
    std::erase_if(s_voices, [isHeard](const auto& voice) { return voice->over && !(isHeard && (voice->ringsOut || voice->level > 0)); });
}

static const bool s_hooked = [] {
    App::onPause.Add([](bool paused) {
        s_wasPaused = true;
        if (s_device) SDL_PauseAudioDevice(s_device, paused);
    });
    App::onExit.Add(CloseDevice);
    return OnStep(FrameStep::System, AdvanceVoices);
}();

// Ten copies that begin together would be 20 dB louder than one, and cut off. Each adds a third of the one before it.
static float ShareInPile(const Voice& voice)
{
    static constexpr double kTogether = 0.05; // s
    const auto beginsWithIt = [&](const auto& other) {
        return other->clip == voice.clip && !other->over && !other->paused && other->place < kTogether * other->clip->GetRate();
    };
    const auto before = std::ranges::count_if(s_voices, beginsWithIt);
    return before < 4 ? float(std::pow(1.0 / 3, before)) : 0; // the rest would not be heard
}

void AudioOutput::Add(const std::shared_ptr<Voice>& voice)
{
    OpenDevice();
    std::lock_guard hold(s_lock);
    voice->scale *= ShareInPile(*voice);
    Follow(*voice);
    voice->level = voice->target = voice->gain; // how a sound begins is up to its clip
    s_voices.push_back(voice);
}

// A copy that fades out from where the voice is now.
static std::shared_ptr<Voice> TailOf(const Voice& voice)
{
    auto tail = std::make_shared<Voice>();
    tail->clip = voice.clip;
    tail->over = true;
    tail->place = voice.place;
    tail->lastStep = voice.lastStep;
    tail->level = tail->target = voice.level;
    return tail;
}

void AudioOutput::MoveTo(Voice& voice, double seconds)
{
    std::lock_guard hold(s_lock);
    s_voices.push_back(TailOf(voice));
    voice.time = seconds;
    voice.place = seconds * voice.clip->GetRate();
    voice.level = voice.target = 0; // it comes in softly in the middle of a note
}

static constexpr size_t kStretch = 512;

static void AddTo(std::span<float> samples, const AudioClip& clip, size_t first)
{
    float more[(kStretch + 1) * 2];
    clip.Read(first, std::span(more, samples.size()));
    for (size_t i = 0; i < samples.size(); ++i) samples[i] += more[i];
}

// Left and right of that sample of the clip, and of the one after it.
static const float* SamplesAt(Voice& voice, size_t at)
{
    if (voice.stretch.empty() || at < voice.stretchStart || at >= voice.stretchStart + kStretch) {
        voice.stretch.resize((kStretch + 1) * 2);
        voice.stretchStart = at;
        voice.clip->Read(at, voice.stretch);
        const size_t round = voice.clip->CountLoop();
        if (voice.isRepeated) AddTo(voice.stretch, *voice.clip, at + round); // what still rings of the round before
        if (voice.loop && at < round && round - at <= kStretch) AddTo(std::span(voice.stretch).subspan((round - at) * 2), *voice.clip, 0);
    }
    return &voice.stretch[(at - voice.stretchStart) * 2];
}

static void AimAt(Voice& voice, float target)
{
    if (target == voice.target) return;
    voice.target = target;
    voice.slope = (target - voice.level) / float(AudioOutput::kGlide * AudioOutput::kRate);
}

static void Glide(Voice& voice)
{
    const bool arrives = std::abs(voice.target - voice.level) <= std::abs(voice.slope);
    voice.level = arrives ? voice.target : voice.level + voice.slope;
}

static void MixIn(Voice& voice, std::span<float> samples)
{
    const bool goesOn = voice.step > 0 && (!voice.over || voice.ringsOut);
    if (voice.step > 0) voice.lastStep = voice.step;
    if (voice.lastStep == 0) voice.level = voice.target = 0; // paused before its first sample
    AimAt(voice, goesOn ? voice.gain : 0);

    const double length = voice.Length();
    for (size_t i = 0; i + 1 < samples.size(); i += 2, voice.place += voice.lastStep) {
        if (voice.place >= length) {
            voice.ringsOut = false;
            if (!voice.loop || length == 0) {
                voice.level = voice.target = 0;
                return;
            }
            voice.place = std::fmod(voice.place, length);
            voice.isRepeated = true;
            voice.stretch.clear();
        }
        Glide(voice);
        if (voice.level == 0 && !goesOn) return;
        if (voice.level == 0) continue; // music that is turned off costs nothing
        const size_t at = size_t(voice.place);
        const float* sound = SamplesAt(voice, at);
        const float part = float(voice.place - double(at));
        for (size_t side = 0; side < 2; side++) {
            const float value = (sound[side] * (1 - part) + sound[side + 2] * part) * voice.level;
            voice.heard[side] += (value - voice.heard[side]) * voice.lowPass;
            samples[i + side] += voice.heard[side];
        }
    }
}

void AudioOutput::Mix(std::span<float> samples)
{
    std::fill(samples.begin(), samples.end(), 0.0f);
    std::lock_guard hold(s_lock);
    s_wasMixed = true;
    for (auto& voice : s_voices) MixIn(*voice, samples);
    for (float& sample : samples) sample = std::clamp(sample, -1.0f, 1.0f);
}
