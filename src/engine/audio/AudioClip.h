#pragma once
#include "engine/assets/Asset.h"

#include <cstdint>
#include <vector>

// A sound. Loaded from "Sounds/Click.wav" by its path without extension.
class AudioClip : public Asset {
public:
    // 16-bit samples, left and right by turns.
    AudioClip(std::string name, int rate, std::vector<int16_t> samples)
        : Asset(std::move(name)), m_rate(rate), m_samples(std::move(samples))
    {
    }
    static Ptr<AudioClip> Silence(std::string name, float seconds);
    static Ptr<AudioClip> ReadWave(std::string name, const std::string& bytes); // none when it cannot be read

    int GetRate() const { return m_rate; } // samples per second
    const std::vector<int16_t>& GetSamples() const { return m_samples; }
    float GetLength() const { return float(m_samples.size() / 2) / float(m_rate); } // seconds

private:
    int m_rate;
    std::vector<int16_t> m_samples;
};
