#include "events/contests/RBEPointMethodGroupData.h"

#include "events/contests/RBEPointMethodData.h"

BATCH_TABLE(56, RBEPointMethodGroupDataManager, "db_RBEPointMethodGroupEvent.json", TableFormat::NewJson)
BATCH_TABLE(57, RBEPointMethodGroupDataBonusManager, "db_RBEPointMethodGroupBonus.json", TableFormat::NewJson)

static Ptr<RBEPointMethodData> FindMethod(const Record& record)
{
    const std::string id = record.Text("PointType");
    return id.empty() ? nullptr : RBEPointMethodDataManager::Instance().GetData(id);
}

void RBEPointMethodGroupTable::ReadRecord(const Record& record)
{
    RBEPointMethodGroupData& group = RowFor(record.Text("PointMethodGroup"));
    if (Ptr<RBEPointMethodData> method = FindMethod(record)) group.AddPointMethodData(std::move(method));
}

List<Ptr<RBEPointMethodData>> RBEPointMethodGroupData::GetPointMethodEntriesByLeague(int league) const
{
    List<Ptr<RBEPointMethodData>> methods;
    for (const Ptr<RBEPointMethodData>& method : m_methods)
        if (league == kAnyLeague || method->IsForLeague(league)) methods.Add(method);
    return methods;
}

RBEPointMethodGroupEntry::RBEPointMethodGroupEntry(int number, const Record& record)
    : PointMethodID(number), PointMethod(FindMethod(record))
{
}
