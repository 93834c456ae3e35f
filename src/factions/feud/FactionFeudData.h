#pragma once
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"
#include "superstars/Enums.h"
#include <cstdint>
#include <string>

class CSSTourDataBase_R48;
class FightCardSlotTemplateData;

// A feud between two factions.
class FactionFeudData {
public:
    std::string ID, Name, banner, QABDesc, EventCarouselID;
    std::string battleHubOTAArt; // a path
    bool IgnoreQuickAccessBar = false;
    int64_t startTime = 0, endTime = 0;         // Unix seconds
    int consumableLimit = 0;                    // how many a player may take into a battle
    List<Ptr<FightCardSlotTemplateData>> slots; // of a member's line-up; unknown ones are empty

    GenderType GetFactionFeudGenderType() const // who may take part
    {
        NOT_BUILT();
        return GenderType::Universal;
    }
    Ptr<CSSTourDataBase_R48> GetCSSTourData() const // none without a contest
    {
        NOT_BUILT();
        return nullptr;
    }
};
