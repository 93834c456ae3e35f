#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

#include <string>

class GrabBagData;

ENUM(ContractDetailPanelMode, Buy = 0, ShowActiveContract)

// A contract that brings a bag every so many days.
class CashContractData {
public:
    struct Reward {
        Ptr<GrabBagData> BaseBagData;
    };
    std::string ID, ContractName, Currency, SideBarAttractIcon;
    float DropIntervalInHours = 0;
    List<Ptr<Reward>> RewardsSchedule; // in order
};

class CashContractDataManager {
public:
    static CashContractDataManager& Instance()
    {
        static CashContractDataManager instance;
        return instance;
    }
    Ptr<CashContractData> GetData(std::string_view id)
    {
        NOT_BUILT();
        return nullptr;
    }
    Ptr<CashContractData> FindByCurrency(std::string_view currency)
    {
        NOT_BUILT();
        return nullptr;
    }
};
