#pragma once
#include "data/DataManager.h"

class SBGEventData;

// A way to earn points for a social box. It is there to be read: the server counts.
class SBGPointRuleData {
public:
    void Populate(const Record& record);
    std::string GetText(const Ptr<SBGEventData>& event) const; // what to do, in a box of this event

    std::string ID;
    std::string CompleteCondition; // "GET_ITEM", "LTCPULL" or another
    int CompleteCount = 0, Point = 0;
    std::string Description;       // a text key
    std::string CompleteObjective; // the item to get
};

class SBGPointRuleDataManager : public DataManager<SBGPointRuleData> {
    TABLE_MANAGER(SBGPointRuleDataManager)
};
