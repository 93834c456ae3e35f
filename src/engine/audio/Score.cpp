#include "engine/audio/Score.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"

#include <algorithm>
#include <cmath>

// Scores may be downloaded, and the sound device must not be kept waiting by one.
static constexpr size_t kLongestText = 1 << 16, kMostNotes = 20'000;
static constexpr int kMostNotesAtOnce = 64;

static double Number(const Value& record, std::string_view key, double usual, double least, double most)
{
    const Value* value = record.Find(key);
    const double number = value ? value->To<double>() : usual;
    if (!(number >= least && number <= most)) throw ValueError("out of range");
    return number;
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

static List<std::string> WordsOf(const Value& notes)
{
    std::string text = notes.IsList() ? "" : notes.Text();
    if (notes.IsList())
        for (const Value& line : notes.List()) text += line.Text() + " ";
    List<std::string> words = Split(text, ' ');
    words.RemoveIf([](const std::string& word) { return word.empty() || word == "|"; });
    return words;
}

void Score::AddPart(const Value& part, double beat)
{
    static constexpr float kEchoVolume = 0.3f;
    const Instrument* instrument = Instrument::Find(part["instrument"].Text());
    if (!instrument) throw ValueError("no such instrument");
    const List<std::string> words = WordsOf(part["notes"]);
    const double step = beat * Number(part, "step", 1, 0.001, 64), swing = Number(part, "swing", 0, 0, 0.5);
    const double from = beat * Number(part, "from", 0, 0, 4096), echo = beat * Number(part, "echo", 0, 0, 8);
    const size_t steps = words.size() * size_t(Number(part, "times", 1, 1, 256));
    const float volume = float(Number(part, "volume", 0.1, 0, 1)), pan = float(Number(part, "pan", 0, -1, 1));
    const float left = volume * std::sqrt(1 - pan), right = volume * std::sqrt(1 + pan);
    const auto timeOf = [&](size_t place) { return from + step * (double(place) + (place % 2 ? swing : 0)); };
    if (steps > kMostNotes) throw ValueError("too long");

    for (size_t place = 0; place < steps; ++place) {
        const std::string& word = words[place % words.size()];
        if (word == "." || word == "-") continue;
        size_t end = place + 1;
        while (end < steps && words[end % words.size()] == "-") ++end;
        const double start = timeOf(place), held = timeOf(end) - start;
        for (const std::string& name : Split(word, '+')) {
            const double hertz = HertzOf(name);
            m_notes.push_back({instrument, start, held, hertz, left, right});
            if (echo > 0) m_notes.push_back({instrument, start + echo, held, hertz, right * kEchoVolume, left * kEchoVolume});
        }
        if (m_notes.size() > kMostNotes) throw ValueError("too long");
    }
    m_length = std::max(m_length, timeOf(steps));
}

std::optional<Score> Score::Read(std::string_view text)
{
    Score score;
    try {
        const Value file = Json::Parse(text, kLongestText);
        for (const Value& part : file["parts"].List()) score.AddPart(part, 60 / Number(file, "tempo", 60, 20, 400));
    } catch (const std::exception&) {
        return std::nullopt;
    }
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
