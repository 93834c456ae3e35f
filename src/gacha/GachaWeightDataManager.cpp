#include "gacha/GachaWeightDataManager.h"
#include "data/ProtoTable.h"
#include "data/tables/GachaWeightsProtobuf.pb.h"
#include "engine/core/Worker.h"
#include "gacha/GachaEventDataManager.h"

BATCH_TABLE(33, GachaWeightDataManager, "db_GachaWeights.data", TableFormat::Protobuf)

void GachaWeightDataManager::ReadBytes(std::shared_ptr<const std::string> bytes)
{
    m_unparsed = New<GachaWeightsProto>(ReadProto<GachaWeightsProto>(*bytes));
}

void GachaWeightDataManager::Clear()
{
    DataManager::Clear();
    m_unparsed = nullptr;
}

Task<> GachaWeightDataManager::ParseData()
{
    const Ptr<const GachaWeightsProto> items = Instance().m_unparsed;
    if (!items) co_return;
    const Ptr<Tables> tables = co_await RunOnPool([items] { return New<Tables>(ParseProtoDataRaws(*items)); });
    if (Instance().m_unparsed != items) co_return; // the table was unloaded meanwhile, or another call was faster
    Instance().Publish(std::move(*tables));

    GachaEventDataManager& events = GachaEventDataManager::Instance();
    events.ResetWeightTable();
    events.ResetCacheEvents(); // a list made before now has left out every event
}

// An item's weight in a table is that table's distance from the end of the list. A marker such as "Loot_Priority" gives the item
// its priority in the table "Loot" in the same way.
static void AddToTables(Map<std::string, GachaWeightTable>& tables, const GachaWeightsDataRaw& item,
    const google::protobuf::RepeatedPtrField<std::string>& tableIDs, int minLeague, int maxLeague)
{
    for (int i = 0; i < tableIDs.size(); ++i) {
        const auto marker = std::find(tableIDs.begin(), tableIDs.end(), tableIDs[i] + "_Priority");
        GachaWeightTable& table = tables.Make(tableIDs[i]);
        table.ID = tableIDs[i];
        table.AddEntry({.itemID = item.itemid(),
            .weight = tableIDs.size() - i,
            .amount = item.amount(),
            .dropLevel = item.droplevel(),
            .priority = marker == tableIDs.end() ? GachaWeightTable::kNoPriority : int(tableIDs.end() - marker)});
        table.AddSegmentData(item.itemid(), minLeague, maxLeague);
    }
}

GachaWeightDataManager::Tables GachaWeightDataManager::ParseProtoDataRaws(const GachaWeightsProto& items)
{
    Tables tables;
    for (const GachaWeightsDataRaw& item : items.items()) {
        if (item.segment().empty()) AddToTables(tables, item, item.itemlist(), 0, 0); // quests ask for league 0
        for (const SegmentObject& segment : item.segment())
            AddToTables(tables, item, segment.itemlist(), segment.minleague(), segment.maxleague());
    }
    return tables;
}

void GachaWeightDataManager::Publish(Tables tables)
{
    Clear();
    Expect(tables.size());
    for (auto& [id, table] : tables) {
        GachaWeightTable& row = MakeRow();
        row = std::move(table);
        AddRow(row);
    }
}
