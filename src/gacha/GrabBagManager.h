#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

#include <string>

ENUM(GrabBagMode, Normal = 0, CashContractBag = 3)

// A bag of rewards, as the tables describe it.
class GrabBagData {
public:
    std::string ID, Currency;
    std::string DisplayName; // a text key
};
class GrabBagDataManager {
public:
    static GrabBagDataManager& Instance()
    {
        static GrabBagDataManager instance;
        return instance;
    }
    Ptr<GrabBagData> GetData(std::string_view id)
    {
        NOT_BUILT();
        return nullptr;
    }
    Ptr<GrabBagData> GetGrabBagDataByCurrency(std::string_view currency)
    {
        NOT_BUILT();
        return nullptr;
    }
};

// One to open.
class GrabBag {
public:
    GrabBag(Ptr<GrabBagData> row, bool paidWithToken) : Data(std::move(row)), useToken(paidWithToken) {}

    Ptr<GrabBagData> Data;
    bool useToken;
};
class GrabBagInfo {
public:
    explicit GrabBagInfo(Ptr<GrabBag> what) : bag(std::move(what)) {}
    void GeneratePool(int seed) { NOT_BUILT(); }

    Ptr<GrabBag> bag;
};

class GrabBagManager {
public:
    static GrabBagManager& Instance()
    {
        static GrabBagManager instance;
        return instance;
    }
    Ptr<GrabBagData> GetFirstGrabBagInfoByTokenID(std::string_view token)
    {
        NOT_BUILT();
        return nullptr;
    }
    List<Ptr<GrabBagData>> GetCurrentGrabBagsLocal()
    {
        NOT_BUILT();
        return {};
    }
    void RequestPurchasableBags(Callback<bool> done) { NOT_BUILT(); }
};
