#pragma once
#include <cstdint>
#include <string>

// A feud between two factions.
class FactionFeudData {
public:
    std::string ID, Name, banner, QABDesc;
    bool IgnoreQuickAccessBar = false;
    int64_t startTime = 0, endTime = 0; // Unix seconds
};
