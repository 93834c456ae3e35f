#pragma once
#include "data/DataManager.h"

// How often each boost comes with a pull from a social box. The server draws them.
class PTBWeightData {
public:
    void Populate(const Record& record);

    std::string ID;
    List<std::string> BoostID;
    List<int> BoostWeight; // of the boost in the same place
};

class PTBWeightDataManager : public DataManager<PTBWeightData> {
    TABLE_MANAGER(PTBWeightDataManager)
};
