#pragma once
#include "data/DataManager.h"

// Which features are open to some versions of the game.
class GateSettingsData {
public:
    std::string ID; // the version list
    std::string Gates, Versions;
    bool Prod = false;
    void Populate(const Record& record);
};

class GateSettingsDataManager : public DataManager<GateSettingsData> {
    TABLE_MANAGER(GateSettingsDataManager)
public:
    std::string FeatureGates() const; // of the last row that names this version
};
