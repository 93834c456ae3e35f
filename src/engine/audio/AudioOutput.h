#pragma once
#include "engine/audio/AudioClip.h"
#include "engine/core/Ref.h"

#include <atomic>
#include <memory>
#include <span>

class AudioGroup;
class AudioSource;

// One sound under way. The game reads and writes it on the main thread; the sound device has its own place in it.
struct Voice {
    Ptr<AudioClip> clip;
    Ref<AudioSource> source;
    float scale = 1;
    bool isOneShot = false;
    bool paused = false;
    std::atomic<bool> over = false;
    double time = 0; // seconds of the clip, on the game's clock

    // For the device, set anew in each frame.
    float gain = 0, step = 0, lowPass = 1;
    bool loop = false;
    bool ringsOut = false;       // over for the game, while the device has yet to reach its end
    float level = 0;             // follows the gain smoothly, since a jump would be heard as a click
    float target = 0, slope = 0; // where that level is heading, and by how much with each sample
    float lastStep = 0;          // it keeps this pace while it fades into a pause
    double place = 0;            // in samples
    float heard[2] = {};         // what the low pass has let through last
    std::vector<float> stretch;  // of the clip, around that place
    size_t stretchStart = 0;
    bool isRepeated = false; // it has begun again at least once

    double Length() const { return double(loop ? clip->CountLoop() : clip->CountSamples()); } // in samples, of one round
};

class AudioOutput {
public:
    static void Add(const std::shared_ptr<Voice>& voice);
    static void MoveTo(Voice& voice, double seconds);
    static void SetCommonGroup(Ptr<AudioGroup> group); // of all sources that have none of their own
    // What the device plays next: left and right by turns, at 48,000 Hz.
    static void Mix(std::span<float> samples);
    static constexpr int kRate = 48000;
    static constexpr double kGlide = 0.015; // s in which a sound that is stopped, paused or turned up or down reaches its new level
};
