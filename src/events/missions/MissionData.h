#pragma once
#include "engine/core/Ptr.h"

#include <string>
#include <string_view>

// A mission of the player's.
class MissionData {
public:
    std::string Title, Description;
};

class MissionDataDataManager {
public:
    static MissionDataDataManager& Instance();
    Ptr<MissionData> GetData(std::string_view id);
};
