#pragma once
#include "data/DataManager.h"

// A mission of the older kind, which come as a list for each day. One row stands for all of them together: "DM_ALL".
class MissionData {
public:
    std::string Title() const;
    std::string Description() const;
    bool IsBase() const { return Category == "base"; }
    void Populate(const Record& record);

    std::string ID, Category;
    List<std::string> Reward; // "SoftCurrency:500"
    int LvlRequire = 1;       // the player's rank
    std::string MissionDeepLink;

private:
    std::string m_title, m_description;
};

class MissionDataDataManager : public DataManager<MissionData> {
    TABLE_MANAGER(MissionDataDataManager)
};
