#pragma once

// Keeps a flag set for as long as the scope lasts, also when a routine is stopped in it.
class HoldFlag {
public:
    explicit HoldFlag(bool& flag) : m_flag(flag) { m_flag = true; }
    HoldFlag(const HoldFlag&) = delete;
    ~HoldFlag() { m_flag = false; }

private:
    bool& m_flag;
};
