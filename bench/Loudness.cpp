/*
 * Turns interleaved stereo samples into loudness figures. The constructor filters a copy of the
 * sound once, left and right apart; Mean and Loudest then slide a window over it, take its Power
 * and convert the result to decibels. PeakOf stands apart and reads the unfiltered samples.
 */
#include "bench/Loudness.h"

#include "engine/audio/AudioOutput.h"

#include <algorithm>
#include <cmath>

namespace {
struct Filter {
    double b0, b1, b2, a1, a2, x1 = 0, x2 = 0, y1 = 0, y2 = 0;

    double operator()(double x)
    {
        const double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
        // The older value moves first; the other way round, both would hold the newest sample.
        x2 = x1, x1 = x, y2 = y1, y1 = y;
        return y;
    }
};
} // namespace

// The ear hears more above 2 kHz and little below 60 Hz (ITU-R BS.1770, at 48,000 Hz).
static constexpr Filter kHead{1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585},
    kBass{1, -2, 1, -1.99004745483398, 0.99007225036621};
// The coefficients above hold for this rate only, so another mixer rate must stop the build.
static_assert(AudioOutput::kRate == 48000);

Loudness::Loudness(const std::vector<float>& sound) : m_heard(sound)
{
    for (size_t side = 0; side < 2; ++side) {
        // Fresh copies for each side, so the right starts without the left's history.
        Filter head = kHead, bass = kBass;
        for (size_t i = side; i < m_heard.size(); i += 2) m_heard[i] = float(bass(head(double(m_heard[i]))));
    }
}

// Both arguments count stereo pairs, hence the doubling. The squares of both sides are added, not
// averaged, and a window cut off by the end is still divided by its full length.
double Loudness::Power(size_t from, size_t length) const
{
    double sum = 0;
    for (size_t i = from * 2; i < std::min((from + length) * 2, m_heard.size()); ++i) sum += double(m_heard[i]) * double(m_heard[i]);
    return sum / double(length);
}

// The tiny addend keeps the logarithm finite: zero power gives about -120.7.
static double Decibels(double power) { return 10 * std::log10(power + 1e-12) - 0.691; }

double Loudness::Loudest() const
{
    static constexpr size_t kLength = AudioOutput::kRate / 5;
    double most = 0;
    // Windows of 9,600 pairs start every 1,200, that is every 25 ms.
    for (size_t at = 0; at < m_heard.size() / 2; at += kLength / 8) most = std::max(most, Power(at, kLength));
    return Decibels(most);
}

double Loudness::Mean() const
{
    static constexpr size_t kLength = AudioOutput::kRate * 2 / 5;
    static constexpr double kSilence = 1e-7;
    double mean = 0;
    for (int round = 0; round < 2; ++round) { // the second leaves out what is ten times weaker than the first's mean
        double sum = 0;
        int count = 0;
        for (size_t at = 0; at < m_heard.size() / 2; at += kLength / 4) {
            const double power = Power(at, kLength);
            // In the first round the mean is still 0, so only the fixed limit applies, at about
            // -70.7 LUFS.
            if (power <= std::max(mean / 10, kSilence)) continue;
            sum += power;
            ++count;
        }
        mean = count ? sum / count : 0;
    }
    return Decibels(mean);
}

float PeakOf(const std::vector<float>& sound)
{
    float peak = 0;
    for (const float sample : sound) peak = std::max(peak, std::abs(sample));
    return peak;
}
