#pragma once
#include "data/DataManager.h"

struct WrestlerMapLTSFlatBufferDataRaw;

// Superstars have a long id, by which the server names them, and a short one, by which the tables do.
class WrestlerMapLTSData : public FlatRow<WrestlerMapLTSFlatBufferDataRaw> {
public:
    std::string_view ShortKey() const;
};
class WrestlerMappingLTSDataManager : public DataManager<WrestlerMapLTSData> {
    BINARY_TABLE_MANAGER(WrestlerMappingLTSDataManager)
public:
    std::string GetShortKey(std::string_view id); // the id itself when it has no short form
};
