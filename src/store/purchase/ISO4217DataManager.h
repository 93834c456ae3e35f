#pragma once
#include "data/DataManager.h"

struct ISO4217FlatBufferDataRaw;

// A currency of the world.
class ISO4217Data : public FlatRow<ISO4217FlatBufferDataRaw> {
public:
    int Digits() const; // behind the point
};

class ISO4217DataManager : public DataManager<ISO4217Data> {
    BINARY_TABLE_MANAGER(ISO4217DataManager)
public:
    int GetCurrencyDecimalDigit(std::string_view code);             // 2 for an unknown one
    int GetLocalCurrencyValue(std::string_view code, float amount); // in its smallest coins
};
