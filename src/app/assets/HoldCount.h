#pragma once

// Counts for as long as the scope lasts, also when a routine is stopped in it.
class HoldCount {
public:
    explicit HoldCount(int& count, int step = 1) : m_count(count), m_step(step) { m_count += m_step; }
    HoldCount(const HoldCount&) = delete;
    ~HoldCount() { m_count -= m_step; }

private:
    int& m_count;
    int m_step;
};
