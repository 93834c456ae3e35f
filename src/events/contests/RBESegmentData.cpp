#include "events/contests/RBESegmentData.h"

#include "engine/core/Sort.h"
#include "events/contests/RBELeaderboardData.h"
#include "events/contests/RBEMilestoneData.h"
#include "events/contests/RBEPointMethodGroupData.h"

BATCH_TABLE(60, RBESegmentDataManager, "db_RBESegments.json", TableFormat::NewJson)
TABLE(RBESegmentRulesDataManager_r34, "db_RBESegments_r34.json", TableFormat::NewJson)

// A column that holds a list of records; empty when it is absent.
template <class T>
static List<T> ReadRecords(const Record& record, std::string_view column)
{
    List<T> items;
    if (const Value list = record.Find(column); list.IsList())
        for (const Value& item : list.List()) items.emplace_back().Populate(Record(item));
    return items;
}

// ---- Segments

COLUMNS(RBESegmentRange)
{
    COLUMN("Category", Category)
    COLUMN("Min", Min)
    COLUMN("Max", Max)
    COLUMN("FromSS", FromSS, -1)
    COLUMN("ToSS", ToSS, -1)
}

COLUMNS(RBESegmentEntry)
{
    COLUMN("SegmentsID", SegmentID)
    COLUMN("SegmentMin", SegmentMin)
    COLUMN("SegmentMax", SegmentMax)
    COLUMN("SegmentBonusObjectiveCount", SegmentBonusObjectiveCount)
    SegmentRange = ReadRecords<RBESegmentRange>(record, "SegmentRange");
    MilestoneReward = RBEMilestoneDataManager::Instance().GetData(record.Text("Milestone"));
    LeaderboardReward = RBELeaderboardDataManager::Instance().GetData(record.Text("Leaderboard"));
    BonusMethod = RBEPointMethodGroupDataBonusManager::Instance().GetData(record.Text("PointMethodGroupBonus"));
}

void RBESegmentDataManager::ReadRecord(const Record& record)
{
    RBESegmentEntry entry;
    entry.Populate(record);
    RBESegmentData& row = MakeRow();
    row.ID = record.Text("SegmentGroup");
    const Ptr<RBESegmentData> earlier = GetData(row.ID);
    (earlier ? *earlier : row).AddSegmentEntry(std::move(entry));
    AddRow(row);
}

// ---- Rules

COLUMNS(RangeRule)
{
    COLUMN("Min", Min)
    COLUMN("Max", Max)
    COLUMN("Jump", Jump)
    COLUMN("Weight", Weight)
}

static List<RangeRule> ReadRanges(const Record& record, std::string_view column)
{
    List<RangeRule> ranges = ReadRecords<RangeRule>(record, column);
    StableSort(ranges, [](const RangeRule& a, const RangeRule& b) { return RBESegmentRuleData_r34::CompareWeight(a, b) < 0; });
    return ranges;
}

COLUMNS(RBESegmentRangeRule)
{
    COLUMN("Category", Category)
    RangeRules = ReadRanges(record, "RangeRules");
    RangeRuleSSs = ReadRanges(record, "RangeRuleSSs");
}

COLUMNS(RBESegmentRuleData_r34)
{
    COLUMN("SegmentGroup", ID)
    SegmentRangeRules = ReadRecords<RBESegmentRangeRule>(record, "SegmentRangeRules");
}

int RBESegmentRuleData_r34::CompareWeight(const RangeRule& a, const RangeRule& b)
{
    if (a.Weight == b.Weight) return 0;
    return a.Weight > b.Weight ? -1 : 1;
}
