#pragma once
#include <span>
#include <string_view>
#include <vector>

class Instrument;
class Value;

// One tone of a score.
struct Note {
    const Instrument* instrument;
    double start, held; // seconds
    double hertz;
    float left, right; // how loud

    double End() const; // when it has died away
};

// How notes sound: sine tones above each other, each of which fades at its own pace. A sample depends on nothing but its time, so any
// stretch of a note can be made without what came before. "instruments.json" describes them:
//
//     "Bell": {"partials": [[1, 1, 0.4], [2.76, 0.3, 0.1]], "attack": 0.002, "release": 0.3}
//
// "partials"  for each its multiple of the note's frequency, its level, and the seconds in which it falls to half
// "attack"    seconds until the note is fully there; "release": until it is gone once it is let go
// "bend"      the multiple of its frequency at which the note begins, and the seconds in which it comes half way home
// "noise"     smears the first tone over a band of so many Hz, the others in proportion: drums, rustling, crowds
class Instrument {
public:
    static constexpr int kRate = 48000;

    explicit Instrument(const Value& description);
    static const Instrument* Find(std::string_view name);

    float GetRelease() const { return m_release; }
    // Adds what is heard of the note from that second of the score on; left and right by turns.
    void Play(const Note& note, double from, std::span<float> samples) const;

private:
    struct Partial {
        float multiple, level, halfLife;
    };

    std::vector<Partial> m_partials;
    float m_attack = 0.003f, m_release = 0.05f;
    float m_bend = 1, m_bendHalfLife = 1;
    float m_noise = 0;
};
