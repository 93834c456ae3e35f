#pragma once
#include "data/DataManager.h"

class InventoryItem;

// An item that bags can give.
class GrabBagPoolData {
public:
    void Populate(const Record& record);
    void SetItemID(const std::string& id) { ItemID = ID = id; }
    Ptr<InventoryItem> GenerateInventoryItem() const; // none for an unknown id

    std::string ID, ItemID; // "SoftCurrency:200"
    // For the server.
    int SoftCurrencyLow = 0, SoftCurrencyHigh = 0, TokenLow = 0, TokenHigh = 0, TPPostersLow = 0, TPPostersHigh = 0, SSPostersHigh = 0;
};

struct GrabBagPoolWeight {
    Ptr<GrabBagPoolData> data;
    int weight = 0;
};

// Each further column of the table is a pool, and holds the weights of the items in it.
class GrabBagPoolDataManager : public DataManager<GrabBagPoolData> {
    TABLE_MANAGER(GrabBagPoolDataManager)
public:
    const List<GrabBagPoolWeight>* GetPoolDataListByWeightID(std::string_view pool) const { return mPoolWeights.Find(pool); }

protected:
    void Clear() override;
    void ReadRecord(const Record& record) override;

private:
    Map<std::string, List<GrabBagPoolWeight>> mPoolWeights;
};
