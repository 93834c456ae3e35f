#pragma once
#include "data/DataManager.h"
#include "gacha/GachaWeightTable.h"

class GachaPoolsV2Proto;

// Lists of posters and skins. A weight table names a pool in place of all its drops.
class GachaPoolDataManager : public DataManager<GachaWeightTable> {
    BINARY_TABLE_MANAGER(GachaPoolDataManager)
    void ParseProtoDataRaws(const GachaPoolsV2Proto& pools);
};
