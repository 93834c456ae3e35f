#pragma once
#include "engine/core/Ptr.h"
#include <cstdint>
#include <string>

class CashContractData;

// A contract bought with money: bags that drop one after another, at fixed intervals.
class LKCashContract {
public:
    explicit LKCashContract(std::string_view contractId);
    explicit LKCashContract(Ptr<CashContractData> row);

    bool IsContractFinished() const;
    bool CheckBaseBagAvailability() const;
    int64_t GetNextBagAvailableTime() const; // seconds left
    bool IsBagReadyToOpen() const;
    void OpenBag();
    double GetTimeSinceLastTimeClaimed() const;
    uint32_t NextBagSince() const;              // when the next bag falls, or fell; 0 for the first
    static void ReportClaim(uint32_t bagSince); // of the bag that was there since then
    // Whether the player holds a contract that has not begun, and none that runs.
    static bool IsReadyToStartCashContract();

    std::string CashContractID;
    uint32_t ContractStartTime = 0, LastTimeClaimed = 0; // Unix seconds
    int BagCountAlreadyClaimed = 0;
    Ptr<CashContractData> data;
    bool isActive = true;
};
