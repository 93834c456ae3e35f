#include "events/returning/RCSegmentData.h"

#include "data/FlatTable.h"
#include "data/tables/RCSegment_generated.h"

FLAT_TABLE(0, RCSegmentDataManager, "db_RCSegment.bin", RCSegmentFlatBuffer, ID)

RCData::RCData(const RCFlatBufferDataRaw& raw)
    : Id(View(raw.B0())),
      cType(ReactivationChallengeType(raw.B1())),
      requirement(raw.B2()),
      data(View(raw.B3())),
      rewards(ListOf(raw.B4())),
      description(View(raw.B5()))
{
}

void RCSegmentData::Populate(const RCSegmentDataRaw& row)
{
    leagueSegmentMin = row.A0();
    leagueSegmentMax = row.A1();
    duration = row.A3() / 1000;
    if (row.A2())
        for (const RCFlatBufferDataRaw* task : *row.A2()) m_tasks.Add(New<RCData>(*task));
}

Ptr<RCData> RCSegmentData::GetRCData(int index) const { return index >= 0 && index < m_tasks.Count() ? m_tasks[size_t(index)] : nullptr; }
Ptr<RCData> RCSegmentData::GetRCData(std::string_view id) const
{
    return id.empty() ? nullptr : m_tasks.Find([&](const Ptr<RCData>& task) { return task->Id == id; });
}
