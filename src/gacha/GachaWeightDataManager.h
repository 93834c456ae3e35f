#pragma once
#include "data/DataManager.h"
#include "engine/core/Task.h"
#include "gacha/GachaWeightTable.h"

class GachaWeightsProto;

// The weight tables of gachas and quests. Their file lists the tables of each item, and turning that round takes long. So start-up
// only reads the file, and there are no tables until the home screen has called ParseData.
class GachaWeightDataManager : public DataManager<GachaWeightTable> {
    BINARY_TABLE_MANAGER(GachaWeightDataManager)
public:
    // Builds the tables on a worker thread; they all appear in one step. Does nothing once they are there.
    static Task<> ParseData();
    bool IsParsedData() const { return IsLoaded() && !m_unparsed; }

private:
    using Tables = Map<std::string, GachaWeightTable>;
    static Tables ParseProtoDataRaws(const GachaWeightsProto& items);
    void Publish(Tables tables);
    void Clear() override;

    Ptr<const GachaWeightsProto> m_unparsed;
};
