#pragma once
#include "data/DataManager.h"

struct RCFlatBufferDataRaw;
struct RCSegmentDataRaw;

ENUM(ReactivationChallengeType, PlayPresetBattle = 0, LevelUpSs, LevelUpSsMove, EnhanceOrEvolveSs, EquipTrainer, CompleteRbeMilestone,
    PlayBattle, ClaimDailyReward)

// A task for players who come back after a long time.
class RCData {
public:
    explicit RCData(const RCFlatBufferDataRaw& raw);

    std::string Id;
    ReactivationChallengeType cType;
    int requirement;           // so often
    std::string data;          // of a preset battle: its quest
    List<std::string> rewards; // "HardCurrency:10"
    std::string description;   // a text key
};

// The tasks for players of some leagues, one more each day.
class RCSegmentData : public FlatRow<RCSegmentDataRaw> {
public:
    void Populate(const RCSegmentDataRaw& row);

    int GetRCDataLength() const { return m_tasks.Count(); }
    // None when there is no such task.
    Ptr<RCData> GetRCData(int index) const;
    Ptr<RCData> GetRCData(std::string_view id) const;

    int leagueSegmentMin = 0, leagueSegmentMax = 0;
    int64_t duration = 0; // s

private:
    List<Ptr<RCData>> m_tasks;
};

class RCSegmentDataManager : public DataManager<RCSegmentData> {
    BINARY_TABLE_MANAGER(RCSegmentDataManager)
};
