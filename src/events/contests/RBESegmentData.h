#pragma once
#include "data/DataManager.h"

class RBELeaderboardData;
class RBEMilestoneData;
class RBEPointMethodGroupData;

// The server splits the players of a contest into segments, so that each meets others of similar strength.

ENUM(SegmentationType, Level = 0, Talent, FactionTier, RosterStrength)

class RBESegmentRange {
public:
    void Populate(const Record& record);
    std::optional<SegmentationType> CategoryType() const { return Parse<SegmentationType>(Category); } // none for an unknown one

    std::string Category;
    int Min = 0, Max = 0;
    int FromSS = -1, ToSS = -1; // how many superstars have a talent in that range
};

// One segment: whom it is for, and what it offers them.
class RBESegmentEntry {
public:
    void Populate(const Record& record);

    std::string SegmentID;
    int SegmentMin = 0, SegmentMax = 0;
    List<RBESegmentRange> SegmentRange;
    Ptr<RBEMilestoneData> MilestoneReward; // these three may be none
    Ptr<RBELeaderboardData> LeaderboardReward;
    Ptr<RBEPointMethodGroupData> BonusMethod;
    int SegmentBonusObjectiveCount = 0;
};

// The segments of a contest.
class RBESegmentData {
public:
    void AddSegmentEntry(RBESegmentEntry entry) { SegmentEntries.Add(std::move(entry)); }

    std::string ID;
    List<RBESegmentEntry> SegmentEntries;
};

// Every record makes a row, but the first row with an id gets the segments of all.
class RBESegmentDataManager : public DataManager<RBESegmentData> {
    TABLE_MANAGER(RBESegmentDataManager)
protected:
    void ReadRecord(const Record& record) override;
};

// ---- The rules by which a player may join

class RangeRule {
public:
    void Populate(const Record& record);

    int Min = 0, Max = 0;
    int Jump = 0; // the width of a segment within the range
    int Weight = 0;
};

class RBESegmentRangeRule {
public:
    void Populate(const Record& record);
    std::optional<SegmentationType> CategoryType() const { return Parse<SegmentationType>(Category); } // none for an unknown one

    std::string Category;
    List<RangeRule> RangeRules, RangeRuleSSs; // the heaviest first
};

class RBESegmentRuleData_r34 {
public:
    void Populate(const Record& record);
    static int CompareWeight(const RangeRule& a, const RangeRule& b); // -1 when `a` is heavier

    std::string ID;
    List<RBESegmentRangeRule> SegmentRangeRules;
};

class RBESegmentRulesDataManager_r34 : public DataManager<RBESegmentRuleData_r34> {
    TABLE_MANAGER(RBESegmentRulesDataManager_r34)
};
