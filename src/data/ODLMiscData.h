#pragma once
#include "data/DataManager.h"

// A picture of the rule screens that is downloaded when it is needed.
class ODLMiscData {
public:
    std::string ID, TexturePath;
    void Populate(const Record& record);
};

class ODLMiscDataManager : public DataManager<ODLMiscData> {
    TABLE_MANAGER(ODLMiscDataManager)
public:
    std::string GetODLPath(std::string_view id); // empty when unknown
};
