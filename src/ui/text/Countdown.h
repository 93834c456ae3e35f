#pragma once
#include <cstdint>

// The time that a label counts down: either to a moment on a clock, or so many seconds of game time.
class Countdown {
public:
    enum class Source { DeviceClock, ServerClock };

    Countdown() = default;                                  // one that is not set
    static Countdown Until(int64_t endTime, Source source); // Unix seconds
    static Countdown For(float seconds);

    bool IsSet() const { return m_endTime > 0 || m_remaining >= 0; }
    bool IsOver() const { return m_endTime > 0 ? SecondsLeft() == 0 : m_remaining <= 0; }
    int64_t SecondsLeft() const; // never negative

    void Advance();       // once in each frame
    bool TakeNewSecond(); // true when SecondsLeft has changed since the last call, so the label needs a new text

private:
    int64_t m_endTime = -1;
    Source m_source = Source::DeviceClock;
    float m_remaining = -1;
    int64_t m_lastTaken = -1;
};
