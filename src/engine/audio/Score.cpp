#include "engine/audio/Score.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"

#include <algorithm>
#include <cmath>

// Scores may be downloaded, and the sound device must not be kept waiting by one.
static constexpr size_t kLongestText = 1 << 16, kMostNotes = 20'000;
static constexpr int kMostNotesAtOnce = 64;

static double Number(const Value* value, double usual, double least, double most)
{
    const double number = value ? value->To<double>() : usual;
    if (!(number >= least && number <= most)) throw ValueError("out of range");
    return number;
}

static double Number(const Value& record, std::string_view key, double usual, double least, double most)
{
    return Number(record.Find(key), usual, least, most);
}

// "A4" is 440 Hz.
static double HertzOf(std::string_view note)
{
    static constexpr std::string_view kScale = "C D EF G A B";
    if (note.size() < 2 || note.size() > 3) throw ValueError("no note");
    const size_t letter = kScale.find(note.front());
    const int octave = note.back() - '0';
    const int shift = note.size() == 2 ? 0 : note[1] == '#' ? 1 : -1;
    if (letter == kScale.npos || octave < 0 || octave > 9 || (shift < 0 && note[1] != 'b')) throw ValueError("no note");
    return 440 * std::exp2(octave - 4 + (int(letter) + shift - 9) / 12.0);
}

static std::vector<float> VolumesOf(const Value& part)
{
    const Value* volume = part.Find("volume");
    if (!volume || !volume->IsList()) return {float(Number(volume, 0.1, 0, 1))};
    std::vector<float> volumes;
    for (const Value& one : volume->List()) volumes.push_back(float(Number(&one, 0, 0, 1)));
    if (volumes.empty()) throw ValueError("no volume");
    return volumes;
}

static List<std::string> WordsOf(const Value& notes)
{
    std::string text = notes.IsList() ? "" : notes.Text();
    if (notes.IsList())
        for (const Value& line : notes.List()) text += line.Text() + " ";
    List<std::string> words = Split(text, ' ');
    words.RemoveIf([](const std::string& word) { return word.empty() || word == "|"; });
    return words;
}

void Score::AddPart(const Value& part, double beat, float whole)
{
    static constexpr float kEchoVolume = 0.3f;
    const Instrument* instrument = Instrument::Find(part["instrument"].Text());
    if (!instrument) throw ValueError("no such instrument");
    const List<std::string> words = WordsOf(part["notes"]);
    const double step = beat * Number(part, "step", 1, 0.001, 64), swing = Number(part, "swing", 0, 0, 0.5);
    const double from = beat * Number(part, "from", 0, 0, 4096), echo = beat * Number(part, "echo", 0, 0, 8);
    const size_t steps = words.size() * size_t(Number(part, "times", 1, 1, 256));
    const std::vector<float> volumes = VolumesOf(part);
    const float pan = float(Number(part, "pan", 0, -1, 1));
    const auto timeOf = [&](size_t place) { return from + step * (double(place) + (place % 2 ? swing : 0)); };
    if (steps > kMostNotes) throw ValueError("too long");

    for (size_t place = 0; place < steps; ++place) {
        const std::string& word = words[place % words.size()];
        if (word == "." || word == "-") continue;
        size_t end = place + 1;
        while (end < steps && words[end % words.size()] == "-") ++end;
        const double start = timeOf(place), held = timeOf(end) - start;
        const float volume = whole * volumes[place % volumes.size()], left = volume * std::sqrt(1 - pan),
                    right = volume * std::sqrt(1 + pan);
        for (const std::string& name : Split(word, '+')) {
            const double hertz = HertzOf(name);
            m_notes.push_back({instrument, start, held, hertz, left, right});
            if (echo > 0) m_notes.push_back({instrument, start + echo, held, hertz, right * kEchoVolume, left * kEchoVolume});
        }
        if (m_notes.size() > kMostNotes) throw ValueError("too long");
    }
    m_written = std::max(m_written, timeOf(steps));
}

std::optional<Score> Score::Read(std::string_view text)
{
    Score score;
    try {
        const Value file = Json::Parse(text, kLongestText);
        const double beat = 60 / Number(file, "tempo", 60, 20, 400), volume = Number(file, "volume", 1, 0, 1);
        for (const Value& part : file["parts"].List()) score.AddPart(part, beat, float(volume));
    } catch (const std::exception&) {
        return std::nullopt;
    }
    score.m_length = score.m_written;
    for (const Note& note : score.m_notes) score.m_length = std::max(score.m_length, note.End());
    return score;
}

void Score::Render(size_t first, std::span<float> samples) const
{
    std::ranges::fill(samples, 0.0f);
    const double from = double(first) / Instrument::kRate, to = double(first + samples.size() / 2) / Instrument::kRate;
    int sounding = 0;
    for (const Note& note : m_notes)
        if (note.start < to && note.End() > from && ++sounding <= kMostNotesAtOnce) note.instrument->Play(note, from, samples);
}
