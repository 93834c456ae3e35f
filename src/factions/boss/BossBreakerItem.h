#pragma once
#include "data/DataManager.h"
#include "superstars/Enums.h"

struct BossBreakerFlatBufferDataRaw;

// A skill against the faction boss that superstars of one style can learn.
class BossBreakerData : public FlatRow<BossBreakerFlatBufferDataRaw> {
public:
    SuperstarStyleType subclassType() const;
    std::string icon() const; // the path of an on-demand picture
};
class BossBreakerDataManager : public DataManager<BossBreakerData> {
    BINARY_TABLE_MANAGER(BossBreakerDataManager)
};

// One as a superstar has it.
class BossBreakerItem {
public:
    // Those that cost nothing unlock themselves at level 1.
    BossBreakerItem(Ptr<BossBreakerData> row, int level, bool unlocked);

    Ptr<BossBreakerData> Form;
    int Level = 0;
    bool IsUnlocked = false;
    std::string_view GetID() const { return Form ? Form->ID : std::string_view(); }
    void UpdateLevel(int level)
    {
        Level = level;
        if (level > 0) IsUnlocked = true;
    }
};
