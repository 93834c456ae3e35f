#include "bench/Loudness.h"
#include "engine/assets/Resources.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Text.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <cmath>

// The levels, by the loudest fifth of a second; music and beds by their mean. What is of one level may differ by 1 dB.
static const struct {
    const char* level;
    double loudness;
    const char* sounds;
} kLevels[] = {
    {"great moments", -17.5, "HitHeavy HitCritical Slam Three Power Pinned LevelUp Evolve RevealRare RevealTop"},
    {"events", -20.5,
        "HitMedium HitMedium2 Bell One Two CrowdStart Cheer Gasp Groan Match Fill Burst Freeze Heal Ready Coins Claim Complete Star Rise "
        "Pack3 Reveal Stamp Shatter Toast Error"},
    {"what comes often", -24,
        "HitLight HitLight2 Thud Palm Rope Whoosh Swap Refused Charge Drop Smoke PinMove Equip Pack1 Pack2 Popup Disabled"},
    {"clicks", -27, "Pick Pop Click Back Tab Confirm"},
    {"many times a second", -31, "Count Filling"},
    {"music", -28, "Music_01 Music_02 Music_03 Battle_01 Battle_02"},
    {"fanfares", -24, "Victory_01 Defeat_01"},
    {"tension", -33, "Tension"},
    {"the hall", -35, "CrowdLoop"},
};

static void MeasureSound(benchmark::State& state, const std::string& path, double level, bool isBed)
{
    const Ptr<AudioClip> clip = Resources::Load<AudioClip>(path);
    if (!clip) return state.SkipWithError("There is no such sound.");
    std::vector<float> sound(clip->CountSamples() * 2);
    constexpr size_t kStretch = 1024; // as the mixer reads it
    for (auto _ : state)
        for (size_t at = 0; at < sound.size(); at += kStretch)
            clip->Read(at / 2, std::span(sound).subspan(at, std::min(kStretch, sound.size() - at)));
    const Loudness loudness(sound);
    const auto edge = [&](size_t from) { return PeakOf({sound.begin() + ptrdiff_t(from), sound.begin() + ptrdiff_t(from + 4)}); };
    state.counters["LUFS"] = isBed ? loudness.Mean() : loudness.Loudest();
    state.counters["off by"] = state.counters["LUFS"] - level;
    state.counters["peak"] = PeakOf(sound);
    state.counters["first"] = edge(0); // what does not begin and end near 0 clicks
    state.counters["last"] = edge(sound.size() - 4);
}

// Each sound alone: how far it is from its level, its peak (0.55 at most), and whether it begins and ends softly.
static const bool s_added = [] {
    for (const auto& [level, loudness, sounds] : kLevels)
        for (const std::string& name : Split(sounds, ' ')) {
            const bool isMusic = std::string_view(level) == "music" || std::string_view(level) == "fanfares";
            const bool isBed = isMusic || loudness < -31; // what plays on and on counts by its mean
            const std::string path = (isMusic ? "BGM/" : "Sounds/") + name;
            benchmark::RegisterBenchmark(("Sound/" + name).c_str(), [=, loudness = loudness](benchmark::State& state) {
                MeasureSound(state, path, loudness, isBed);
            })->Iterations(1);
        }
    return true;
}();
