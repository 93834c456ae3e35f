/*
 * Turns the protobuf rows of pools into weight tables, one for each pool id. A drop goes in under
 * its poster, or under its skin when it has no poster, and keeps the skin in both cases. Rows that
 * share an id fill the same table.
 */
#include "gacha/GachaPoolDataManager.h"
#include "data/ProtoTable.h"
#include "data/tables/GachaPoolsV2Protobuf.pb.h"
#include "gacha/GachaRewardPoster.h"

BATCH_TABLE(32, GachaPoolDataManager, "db_GachaPoolsV2.data", TableFormat::Protobuf)

void GachaPoolDataManager::ReadBytes(std::shared_ptr<const std::string> bytes) { ParseProtoDataRaws(ReadProto<GachaPoolsV2Proto>(*bytes)); }

void GachaPoolDataManager::ParseProtoDataRaws(const GachaPoolsV2Proto& pools)
{
    for (const GachaPoolsV2DataRaw& pool : pools.items()) {
        if (pool.id().empty()) continue;
        for (int i = 0; i < pool.drops_size(); ++i) {
            const auto& drop = pool.drops(i);
            const std::string& itemID = drop.poster().empty() ? drop.skin() : drop.poster();
            if (itemID.empty()) continue;
            // Made only for the first usable drop, so a pool without one gets no table.
            if (!ContainsKey(pool.id())) {
                GachaWeightTable& table = MakeRow();
                table.ID = pool.id();
                AddRow(table);
            }
            // The weight falls with the position: of 3 drops the first gets 3 and the last 1.
            GetData(pool.id())->AddEntry({.itemID = itemID,
                .weight = pool.drops_size() - i,
                .amount = drop.amount(),
                .dropLevel = 1,
                .priority = drop.priority(),
                .skinID = drop.skin(),
                .poster = New<GachaRewardPoster>(drop.displaytier(), drop.stickertext(), drop.stickerimage())});
        }
    }
}
