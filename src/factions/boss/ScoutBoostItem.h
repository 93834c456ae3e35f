#pragma once
#include "data/DataManager.h"

class BuffData;
struct ScoutBoostFlatBufferDataRaw;

// What scouting the boss can bring.
class ScoutBoostData {
public:
    std::string ID, BoostID, Icon;
    List<float> BoostValues; // by milestone
    void Populate(const ScoutBoostFlatBufferDataRaw& raw);
};
class ScoutBoostDataManager : public DataManager<ScoutBoostData> {
    BINARY_TABLE_MANAGER(ScoutBoostDataManager)
};

// The boost of one scout mission, as strong as the milestone that the faction has reached.
class ScoutBoostItem {
public:
    ScoutBoostItem(std::string_view id, int milestone);                 // -1: none yet
    static std::string TextOfValue(const BuffData& buff, double value); // "+15%"
    int GetNumber() const;                                              // 15

    Ptr<ScoutBoostData> Form; // none for an unknown id, and then no buff either
    Ptr<BuffData> buffData;
    int msIndex = 0;
};

struct ScoutBoostInfo {
    Ptr<ScoutBoostItem> scoutBoostItem;
    bool isMissing = false;         // the mission gives this player nothing
    std::string boostValue() const; // in words; of a missing one, what it could have been at most
};
