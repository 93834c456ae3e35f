#include "engine/audio/Instrument.h"

#include "engine/assets/Content.h"
#include "engine/core/Json.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>

static constexpr size_t kMostPartials = 8;

double Note::End() const { return start + held + instrument->GetRelease(); }

Instrument::Instrument(const Value& description)
{
    for (const Value& partial : description["partials"].List())
        if (m_partials.size() < kMostPartials)
            m_partials.push_back({partial[0].To<float>(), partial[1].To<float>(), partial[2].To<float>()});
    if (const Value* attack = description.Find("attack")) m_attack = attack->To<float>();
    if (const Value* release = description.Find("release")) m_release = release->To<float>();
    if (const Value* noise = description.Find("noise")) m_noise = noise->To<float>();
    if (const Value* bend = description.Find("bend")) {
        m_bend = (*bend)[0].To<float>();
        m_bendHalfLife = (*bend)[1].To<float>();
    }
}

static auto ReadInstruments()
{
    std::map<std::string, Instrument, std::less<>> instruments;
    if (std::string text; Content::Read("instruments", ".json", text))
        for (const auto& [name, description] : Json::Parse(text).Map()) instruments.emplace(name, description);
    return instruments;
}

const Instrument* Instrument::Find(std::string_view name)
{
    static const auto instruments = ReadInstruments();
    const auto found = instruments.find(name);
    return found != instruments.end() ? &found->second : nullptr;
}

// Within 1/10,000 of the true one, at a fraction of its cost.
static float Sine(double cycles)
{
    const float part = float(cycles - double(int64_t(cycles)));
    const float x = 1 - 2 * part, square = x * x; // the sine of pi * x is the same
    return x * (1 - square) * (3.141512f + square * (-2.024806f + square * (0.517541f - square * 0.063716f)));
}

namespace {
// A new random height at each whole number, and a smooth way between them.
class Wobble {
public:
    float At(double place)
    {
        const int64_t whole = int64_t(place);
        if (whole != m_whole) {
            m_whole = whole;
            m_height = HeightAt(uint32_t(whole));
            m_climb = HeightAt(uint32_t(whole + 1)) - m_height;
        }
        const float part = float(place - double(whole));
        return m_height + m_climb * part * part * (3 - 2 * part);
    }

private:
    static float HeightAt(uint32_t n)
    {
        n = (n ^ n >> 16) * 0x7FEB352D;
        n = (n ^ n >> 15) * 0x846CA68B;
        return float(int32_t(n ^ n >> 16)) / float(INT32_MAX);
    }

    int64_t m_whole = -1;
    float m_height = 0, m_climb = 0;
};
} // namespace

void Instrument::Play(const Note& note, double from, std::span<float> samples) const
{
    const double count = double(samples.size() / 2), end = note.held + m_release;
    const size_t first = size_t(std::clamp(std::ceil((note.start - from) * kRate), 0.0, count));
    const size_t last = size_t(std::clamp(std::ceil((note.End() - from) * kRate), 0.0, count));
    double time = std::max(from + double(first) / kRate - note.start, 0.0);

    // What halves is worked out for the first sample, and multiplied from there on.
    float levels[kMostPartials], falls[kMostPartials];
    for (size_t i = 0; i < m_partials.size(); ++i) {
        const Partial& partial = m_partials[i];
        const bool isAudible = time < 20 * partial.halfLife && note.hertz * partial.multiple < kRate / 2;
        levels[i] = isAudible ? partial.level * float(std::exp2(-time / partial.halfLife)) : 0;
        falls[i] = std::exp2(-1 / (partial.halfLife * kRate));
    }
    const double wholeBend = (m_bend - 1) * m_bendHalfLife / std::numbers::ln2; // the seconds by which it gets ahead in all
    const double bendFall = std::exp2(-1.0 / (m_bendHalfLife * kRate));
    double bendLeft = std::exp2(-time / m_bendHalfLife);
    Wobble wobbles[kMostPartials];

    for (size_t at = first; at < last; ++at, time += 1.0 / kRate, bendLeft *= bendFall) {
        const double cycles = note.hertz * (time + wholeBend * (1 - bendLeft));
        float value = 0;
        for (size_t i = 0; i < m_partials.size(); ++i) {
            const float multiple = m_partials[i].multiple;
            float tone = levels[i] * Sine(cycles * multiple);
            if (m_noise > 0)
                tone *= wobbles[i].At((note.start + time) * m_noise * multiple + note.hertz * 4096 + double(i) * 512); // all differ
            value += tone;
            levels[i] *= falls[i];
        }
        const float rise = std::min(float(time) / m_attack, 1.0f), fade = std::min(float(end - time) / m_release, 1.0f);
        value *= rise * fade * fade;
        samples[at * 2] += value * note.left;
        samples[at * 2 + 1] += value * note.right;
    }
}
