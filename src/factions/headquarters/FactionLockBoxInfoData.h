#pragma once
#include "data/DataManager.h"
#include "engine/core/DateTime.h"
#include "engine/core/Enum.h"

ENUM(LockBoxState, NONE = 0, ACTIVE, INACTIVE, COLLECTION, ELIGIBLE, TIER_UP, WAIT_FOR_NEXT_LOCKBOX, NONE_OF_LOCKBOX)

// One run of a lockbox: points count until the collection time, then its bags can be opened until the end.
struct LockBoxInfoSchedule {
    DateTime StartTime, CollectionTime, EndTime;
};

// A box that a faction fills together with points, in tiers that each bring a bag.
class FactionLockBoxInfoData {
public:
    void Populate(const Record& record);
    int GetCurrentTier(int points) const; // 0: below the first
    const LockBoxInfoSchedule& GetCurrentSchedule(const DateTime& now) const;
    LockBoxState GetCurrentState(const DateTime& now) const; // of the first run alone

    // For developers: they move the first run.
    void Cheat_StartTime(const DateTime& start);
    void Cheat_EndTime(const DateTime& end) { LockBoxSchedule.front().EndTime = end; }

    std::string ID, Image, Description, Type;
    int ActiveStateDurationSeconds = 0, Repeat = 1, maxTier = 0;
    List<int> RuleId, TierPointReq;
    List<std::string> TierRewardGrabBagId;
    List<LockBoxInfoSchedule> LockBoxSchedule; // at least one
};

class FactionLockBoxInfoDataManager : public DataManager<FactionLockBoxInfoData> {
    TABLE_MANAGER(FactionLockBoxInfoDataManager)
public:
    struct LockboxTimeLine {
        Ptr<FactionLockBoxInfoData> lockboxInfo;
        LockBoxInfoSchedule lockboxSchedule;
    };
    List<LockboxTimeLine> GetLockboxTimeline() const; // all runs of all boxes, the earliest first
    Ptr<FactionLockBoxInfoData> GetCurrentLockBox(const DateTime& now) const;
};

// What earns points for a lockbox.
class FactionLockBoxRuleSetData {
public:
    void Populate(const Record& record);

    std::string ID, Description; // the text has a place for the count
    int ActionCount = 0, LockboxPoint = 0;
};

class FactionLockBoxRuleSetDataManager : public DataManager<FactionLockBoxRuleSetData> {
    TABLE_MANAGER(FactionLockBoxRuleSetDataManager)
};
