#pragma once
#include "data/DataManager.h"

// How a tag team enters.
class TagIntroData {
public:
    std::string ID, TemplateFileName;
    bool Exclusive = false, Single = false; // belongs to a pair, or to one superstar
    std::string WrestlerA_GroupID, WrestlerB_GroupID;
    std::string SpecialName; // the team's
    std::string IntroProp, IntroPropAnimator;
    void Populate(const Record& record);
};
class TagIntroDataManager : public DataManager<TagIntroData> {
    TABLE_MANAGER(TagIntroDataManager)
};
