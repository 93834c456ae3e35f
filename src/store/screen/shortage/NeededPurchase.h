#pragma once
#include "engine/core/Callback.h"

#include <string>

class ActiveOfferInfo;
enum class PurchaseResult : int;

// Something that the player wants to do but lacks a currency for, and the purchase that may bring it. Once there is enough, and its
// rewards have been celebrated, it is done. It outlives the popup in which it began.
class NeededPurchase : public Shared {
public:
    // `missing`: beyond what the player has now.
    NeededPurchase(std::string currency, int64_t missing, Callback<> action);

    // For money or another currency. `done` hears whether it was bought, before the action. Nothing happens while another one is under way.
    void Buy(const ActiveOfferInfo& offer, Callback<bool> done = nullptr);
    bool IsCovered() const;
    void RunOnceCelebrated(); // the action, at once unless the purchase has brought a VIP level

    std::string currency;
    int64_t missing = 0, before = 0;
    Callback<> action, next; // the latter follows it
    bool alsoInBattle = false;

private:
    void OnMoneyPaid(PurchaseResult result);
    void OnCurrencyPaid(bool success);
    void OnBought(bool success);

    int m_vipLevel = 0;
    Callback<bool> m_done;
};
