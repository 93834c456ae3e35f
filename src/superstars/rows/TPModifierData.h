#pragma once
#include "data/DataManager.h"

// Numbers by which training points are reckoned.
class TPModifierData {
public:
    std::string ID;
    int MODIFIER = 1;
    void Populate(const Record& record);
};
class TPModifierDataManager : public DataManager<TPModifierData> {
    TABLE_MANAGER(TPModifierDataManager)
};
