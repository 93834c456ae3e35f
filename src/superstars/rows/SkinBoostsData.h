#pragma once
#include "data/DataManager.h"

struct SkinBoostsFlatBufferDataRaw;

// What those get in battle who own so many skins of a group.
class SkinBoostsData : public FlatRow<SkinBoostsFlatBufferDataRaw> {
public:
    std::string_view SkinBoostGroupID() const;
    int SkinCount() const; // the group's own look included
    std::string_view BoostID() const;
};
class SkinBoostsDataManager : public DataManager<SkinBoostsData> {
    BINARY_TABLE_MANAGER(SkinBoostsDataManager)
public:
    List<Ptr<SkinBoostsData>> GetBoostsOfGivenBoostGroupID(std::string_view id);
};
