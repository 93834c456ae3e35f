#pragma once
#include "data/DataManager.h"
#include "engine/core/Guard.h"

// A JSON table in which a bad row is reported and costs itself alone, where other tables end or fail.
template <class T>
class ForgivingDataManager : public DataManager<T> {
protected:
    void ReadRecord(const Record& record) override
    {
        Guarded("A row of " + this->GetName(), [&] { DataManager<T>::ReadRecord(record); });
    }
};
