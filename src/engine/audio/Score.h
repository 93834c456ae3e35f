#pragma once
#include "engine/audio/Instrument.h"

#include <optional>

// A sound or a piece of music in writing. It is turned into samples while it plays, so it takes no time to load and next to no memory.
//
//     {"tempo": 96, "parts": [{"instrument": "Bell", "volume": 0.1, "step": 0.5, "notes": "C5 E5 G5 - | . C5+G5 - -"}]}
//
// "tempo" is in beats a minute; without it a beat is a second. "volume" (1) is that of the whole. A part has
// "notes"   a text or a list of texts, a word for each step: a note ("F#4", "Bb2"), several at once ("C4+E4"), "-" to hold them and
//           "." for a rest; "|" is for the eye
// "step"    beats a word (1); "swing": by what share of that every second one comes late (0)
// "from"    the beat at which it comes in (0); "times": how often it is played (1)
// "volume"  (0.1), or a list that the steps go through in turn; "pan": from -1 on the left to 1 on the right (0)
// "echo"    after how many beats each note comes back softly, from the other side
class Score {
public:
    static std::optional<Score> Read(std::string_view text); // none when it is faulty or beyond all measure

    double GetLength() const { return m_length; }         // seconds, until the last note has died away
    double GetWrittenLength() const { return m_written; } // until the last step ends
    // From that sample on, at the instruments' rate; left and right by turns.
    void Render(size_t first, std::span<float> samples) const;

private:
    void AddPart(const Value& part, double beat, float whole);

    std::vector<Note> m_notes;
    double m_length = 0, m_written = 0;
};
