#pragma once
#include "data/DataManager.h"

// A row for the developers' sample screen.
class SampleData {
public:
    std::string ID, Name, Description;
    void Populate(const Record& record);
};

class SampleDataManager : public DataManager<SampleData> {
    TABLE_MANAGER(SampleDataManager)
};
