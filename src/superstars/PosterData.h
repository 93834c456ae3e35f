#pragma once
#include "data/DataManager.h"
#include "superstars/Forward.h"

struct PosterFlatBufferDataRaw;

// A poster recruits a superstar, or fuses into one that is owned.
class PosterData : public FlatRow<PosterFlatBufferDataRaw> {
public:
    Ptr<WrestlerData> WrestlerToRecruit() const; // none for posters of other kinds
};
class PosterDataManager : public DataManager<PosterData> {
    BINARY_TABLE_MANAGER(PosterDataManager)
};
