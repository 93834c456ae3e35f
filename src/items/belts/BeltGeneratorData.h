#pragma once
#include "data/DataManager.h"

// A reward that stands for a random belt, which the server rolls.
class BeltGeneratorData {
public:
    std::string ID;
    List<std::string> Bonuses;
    List<std::string> Rarities; // the lowest first
    // Who may wear the belt: for each requirement its alternatives, which are "Male", "Female" or ids of eras and stables.
    Map<std::string, List<std::string>> Groups;
    void Populate(const Record& record);

    std::string Name() const;
    std::string NameOverride() const;
    std::string Description() const;
    std::string Texture() const;
    bool isRandomGroups() const; // there are too many combinations to name them

private:
    std::string mNameOverride;
};

class BeltGeneratorDataManager_R39 : public DataManager<BeltGeneratorData> {
    TABLE_MANAGER(BeltGeneratorDataManager_R39)
};
