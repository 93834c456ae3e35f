#pragma once
#include "engine/assets/Asset.h"

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

class Score;

// A sound, recorded or written. "Sounds/Click" is loaded from "Sounds/Click.wav", or else from "Sounds/Click.score".
class AudioClip : public Asset {
public:
    // 16-bit samples, left and right by turns.
    AudioClip(std::string name, int rate, std::vector<int16_t> samples)
        : Asset(std::move(name)), m_rate(rate), m_count(samples.size() / 2), m_loop(m_count), m_samples(std::move(samples))
    {
    }
    AudioClip(std::string name, Score score);
    static Ptr<AudioClip> Silence(std::string name, float seconds);
    static Ptr<AudioClip> ReadWave(std::string name, const std::string& bytes); // none when it cannot be read

    int GetRate() const { return m_rate; }          // samples per second
    size_t CountSamples() const { return m_count; } // of one side
    size_t CountLoop() const { return m_loop; }     // then a source that loops begins again, while what still rings rings on
    float GetLength() const { return float(m_count) / float(m_rate); } // seconds
    // From that sample on, between -1 and 1, left and right by turns; silence beyond the end. On any thread.
    void Read(size_t first, std::span<float> samples) const;

private:
    int m_rate;
    size_t m_count, m_loop;
    std::vector<int16_t> m_samples;
    std::shared_ptr<const Score> m_score; // in their place
};
