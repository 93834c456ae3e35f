#pragma once
#include <cstddef>
#include <vector>

// What an ear makes of a sound: left and right by turns, at the mixer's rate. Loudness is in LUFS, as broadcasters measure it.
class Loudness {
public:
    explicit Loudness(const std::vector<float>& sound);

    double Mean() const;    // without the pauses
    double Loudest() const; // fifth of a second, about the time in which the ear sums up

private:
    double Power(size_t from, size_t length) const;

    std::vector<float> m_heard;
};

float PeakOf(const std::vector<float>& sound);
