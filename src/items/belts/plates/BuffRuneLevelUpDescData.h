#pragma once
#include "data/DataManager.h"

// A word for a range of chances to raise a rune, such as "Likely".
class BuffRuneLevelUpDescData {
public:
    std::string ID;
    float PercMin = 0, PercMax = 0;
    void Populate(const Record& record);

    std::string Desc() const;
    bool IsInRange(float percent) const { return PercMin <= percent && percent <= PercMax; }

private:
    std::string m_desc;
};

class BuffRuneLevelUpDescDataManager_R39 : public DataManager<BuffRuneLevelUpDescData> {
    TABLE_MANAGER(BuffRuneLevelUpDescDataManager_R39)
public:
    static std::string GetDesc(float percent); // of the first range that holds it; empty without one
};
