#pragma once
#include "data/DataManager.h"

struct SSGroupMapLTSFlatBufferDataRaw;
struct SSGroupMapSTLFlatBufferDataRaw;
struct WrestlerMapLTSFlatBufferDataRaw;
struct WrestlerMapSTLFlatBufferDataRaw;

// Superstars and their groups have a long id, by which the server names them, and a short one, by which the tables do:
// "SS_BRANNOC_CLASSIC_1Star_Bronze" and "SS_1321B". Four tables translate.
class MappedID {
public:
    std::string_view ID, otherID;
    void Populate(const SSGroupMapLTSFlatBufferDataRaw& raw);
    void Populate(const SSGroupMapSTLFlatBufferDataRaw& raw);
    void Populate(const WrestlerMapLTSFlatBufferDataRaw& raw);
    void Populate(const WrestlerMapSTLFlatBufferDataRaw& raw);
};
class IDMap : public DataManager<MappedID> {
public:
    // The id itself when the table lacks it. For use at once: it points into the table.
    std::string_view Translate(std::string_view id);
};

class WrestlerMappingLTSDataManager : public IDMap {
    BINARY_TABLE_MANAGER(WrestlerMappingLTSDataManager)
public:
    std::string GetShortKey(std::string_view id) { return std::string(Translate(id)); }
};
class WrestlerMappingSTLDataManager : public IDMap {
    BINARY_TABLE_MANAGER(WrestlerMappingSTLDataManager)
public:
    std::string GetLongKey(std::string_view id) { return std::string(Translate(id)); }
};
class SSGroupMappingLTSDataManager : public IDMap {
    BINARY_TABLE_MANAGER(SSGroupMappingLTSDataManager)
public:
    std::string GetShortKey(std::string_view id) { return std::string(Translate(id)); }
};
class SSGroupMappingSTLDataManager : public IDMap {
    BINARY_TABLE_MANAGER(SSGroupMappingSTLDataManager)
public:
    std::string GetLongKey(std::string_view id) { return std::string(Translate(id)); }
};
