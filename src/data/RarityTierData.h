#pragma once
#include "data/DataManager.h"

// How rare the contents of a grab bag are called.
class RarityTierData {
public:
    std::string ID, Name, Description;
    void Populate(const Record& record);
};

class RarityTierDataManager : public DataManager<RarityTierData> {
    TABLE_MANAGER(RarityTierDataManager)
};
