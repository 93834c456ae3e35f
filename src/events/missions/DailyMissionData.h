#pragma once
#include "data/DataManager.h"

// One of the missions that the player's league sets each day.
class DailyMissionData {
public:
    void Populate(const Record& record);
    std::string Desc() const; // translated

    std::string ID;
    std::string Title;    // a text key
    std::string Deeplink; // a whole address, or empty
    int Total = 0;
    int Sort = 0;
    std::string CompletionCondition;
    int ConditionB = 0; // by how much one step moves the progress

private:
    std::string m_description;
};

class DailyMissionDataManager : public DataManager<DailyMissionData> {
    TABLE_MANAGER(DailyMissionDataManager)
};
