#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include <cstdint>
#include <string>

class FightCardSlotTemplateData;

// A feud between two factions.
class FactionFeudData {
public:
    std::string ID, Name, banner, QABDesc;
    bool IgnoreQuickAccessBar = false;
    int64_t startTime = 0, endTime = 0;         // Unix seconds
    List<Ptr<FightCardSlotTemplateData>> slots; // of a member's line-up; unknown ones are empty
};
