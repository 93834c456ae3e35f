#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

#include <string>

ENUM(GrabBagMode, Store = 0, MissionReward, InfoView, CashContractBag)
ENUM(GrabBagSubMode, R32_SBG_ViewOnly = 2)
ENUM(RequestBagsFilter, None = 0, Currency, Token)

// A bag of rewards, as the tables describe it.
class GrabBagData {
public:
    std::string ID, Currency;
    std::string DisplayName, Description; // text keys
    std::string BagTextureStore;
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
    explicit GrabBagInfo(Ptr<GrabBag> unclaimed) : mUnclaimedGrabBag(std::move(unclaimed)) {}
    void GeneratePool(int seed) { NOT_BUILT(); }

    Ptr<GrabBag> mUnclaimedGrabBag;
    int availableCount = 0;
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
    void RequestPurchasableBags(Callback<bool> done, RequestBagsFilter filter = RequestBagsFilter::None)
    {
        NOT_BUILT();
        if (done) done(true);
    }
    Map<std::string, List<Ptr<GrabBag>>> tokenGrabBags; // by the currency that opens them
};
