#pragma once
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"
#include "engine/core/Enum.h"

#include <string>

ENUM(LeagueObjectiveCondition, None = 0, EarnLP)

// Something to reach within a league.
class LeagueObjectiveData {
public:
    std::string ID, Title;
    int ReqAmount = 0;
    LeagueObjectiveCondition Condition = LeagueObjectiveCondition::None;
};

class LeagueObjectiveDataManager {
public:
    static LeagueObjectiveDataManager& Instance()
    {
        static LeagueObjectiveDataManager instance;
        return instance;
    }
    Ptr<LeagueObjectiveData> GetData(std::string_view id)
    {
        NOT_BUILT();
        return nullptr;
    }
};
