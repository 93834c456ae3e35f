#pragma once
#include "data/DataManager.h"

struct WrestlerTierFlatBufferDataRaw;

// A tier class ranks groups of superstars and tells what their surplus shards are worth.
class WrestlerTierData : public FlatRow<WrestlerTierFlatBufferDataRaw> {
public:
    int Priority() const;          // higher ones come first
    std::string_view Name() const; // a text key
    int ConversionRate() const;    // shards for one of another superstar
    int RateLevelPoster() const;   // moment-poster experience for one shard
};
class WrestlerTierDataManager : public DataManager<WrestlerTierData> {
    BINARY_TABLE_MANAGER(WrestlerTierDataManager)
};
