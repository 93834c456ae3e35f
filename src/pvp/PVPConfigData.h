#pragma once
#include "data/DataManager.h"

// How the computer ranks the first three moves of each side in battles between players; higher ones come first.
class PVPConfigDataManager : public DataTable {
    TABLE_MANAGER(PVPConfigDataManager)
public:
    int MoveTrayPos1 = 0, MoveTrayPos2 = 0, MoveTrayPos3 = 0;
    int GetDataCount() const override { return 0; }

protected:
    void Clear() override {} // the values last until a load brings others
    void ReadJson(const ValueList& records) override;
};
