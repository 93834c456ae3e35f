#pragma once
#include "data/DataManager.h"

// What it once took to raise the faction's press office by a level.
class PROfficeXPTableData {
public:
    void Populate(const Record& record);

    std::string ID;
    int XP = 0;
};

class PROfficeXPTableDataManager : public DataManager<PROfficeXPTableData> {
    TABLE_MANAGER(PROfficeXPTableDataManager)
public:
    int GetXpToReachLevel(int level) const; // -1: there is no such level
};
