#pragma once
#include "data/DataManager.h"

// A row for the developers' sample screen.
class SampleData {
public:
    std::string ID, Name, Description;
    void Populate(const Record& record);
};

// Neither start-up nor its first use loads it: whoever wants the rows calls Load.
class SampleDataManager : public DataManager<SampleData> {
    TABLE_MANAGER(SampleDataManager)
};
