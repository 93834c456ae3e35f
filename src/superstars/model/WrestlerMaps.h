#pragma once
#include "data/DataManager.h"

struct SSGroupMapLTSFlatBufferDataRaw;
struct SSGroupMapSTLFlatBufferDataRaw;
struct WrestlerMapLTSFlatBufferDataRaw;
struct WrestlerMapSTLFlatBufferDataRaw;

// Superstars and their groups have a long id, by which the server names them, and a short one, by which the tables do:
// "SS_BRANNOC_CLASSIC_1Star_Bronze" and "SS_1321B". Four tables translate, long to short (LTS) and short to long (STL).

struct WrestlerMappingLTSData : FlatRow<WrestlerMapLTSFlatBufferDataRaw> {
    std::string_view ShortKey() const;
};
struct WrestlerMappingSTLData : FlatRow<WrestlerMapSTLFlatBufferDataRaw> {
    std::string_view LongKey() const;
};
struct SSGroupMappingLTSData : FlatRow<SSGroupMapLTSFlatBufferDataRaw> {
    std::string_view ShortKey() const;
};
struct SSGroupMappingSTLData : FlatRow<SSGroupMapSTLFlatBufferDataRaw> {
    std::string_view LongKey() const;
};

template <class T, std::string_view (T::*OtherID)() const>
class IDMap : public DataManager<T> {
public:
    // The other form of an id, or the id itself when the table lacks it. Use it at once: it points into the table.
    std::string_view Translate(std::string_view id)
    {
        const Ptr<T> row = this->GetData(id);
        return row ? (*row.*OtherID)() : id;
    }
};

class WrestlerMappingLTSDataManager : public IDMap<WrestlerMappingLTSData, &WrestlerMappingLTSData::ShortKey> {
    BINARY_TABLE_MANAGER(WrestlerMappingLTSDataManager)
public:
    std::string GetShortKey(std::string_view id) { return std::string(Translate(id)); }
};
class WrestlerMappingSTLDataManager : public IDMap<WrestlerMappingSTLData, &WrestlerMappingSTLData::LongKey> {
    BINARY_TABLE_MANAGER(WrestlerMappingSTLDataManager)
public:
    std::string GetLongKey(std::string_view id) { return std::string(Translate(id)); }
};
class SSGroupMappingLTSDataManager : public IDMap<SSGroupMappingLTSData, &SSGroupMappingLTSData::ShortKey> {
    BINARY_TABLE_MANAGER(SSGroupMappingLTSDataManager)
public:
    std::string GetShortKey(std::string_view id) { return std::string(Translate(id)); }
};
class SSGroupMappingSTLDataManager : public IDMap<SSGroupMappingSTLData, &SSGroupMappingSTLData::LongKey> {
    BINARY_TABLE_MANAGER(SSGroupMappingSTLDataManager)
public:
    std::string GetLongKey(std::string_view id) { return std::string(Translate(id)); }
};
