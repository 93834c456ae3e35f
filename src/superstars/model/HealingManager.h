#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"
#include "net/TFServerOp.h"
#include "superstars/Forward.h"

// What full health costs, and how it is bought: with health packs, and with cash for those that are missing.
// A heal that cannot be paid sends nothing, and its callback does not run.
class HealingManager : public Singleton<HealingManager> {
    COMPONENT(HealingManager, Singleton<HealingManager>)
public:
    static constexpr char kPackOffer[] = "Conversion_HC_to_HP_1"; // cash for a health pack
    static void BuyPacks(int count, Callback<> bought);

    // Without a stock of packs the player's own counts.
    static int GetTotalNumHealthPacksRequiredForFullHP(WrestlerItem& wrestler);
    static int GetNumHealthPacksNeedingToBePurchasedForFullHP(WrestlerItem& wrestler, int knownHealthPackOwned = -1);
    static int64_t GetHCAmountRequiredForFullHP(WrestlerItem& wrestler, int knownHealthPacksOwned = -1);
    static bool CanAffordMaxHeal(WrestlerItem& wrestler);

    void HealWrestlerWithHealthPacks(const Ptr<WrestlerItem>& wrestler, MessageCallback callback);
    void HealWrestlerWithHealthPacksAndHardCurrency(Ptr<WrestlerItem> wrestler, MessageCallback callback);
    void HealWrestlerListWithHealthPacks(const List<Ptr<WrestlerItem>>& wrestlers, MessageCallback callback);
    void HealWrestlerListWithHealthPacksAndHardCurrency(List<Ptr<WrestlerItem>> wrestlers, MessageCallback callback);

private:
    void OfferCashFor(const List<Ptr<WrestlerItem>>& wrestlers, const MessageCallback& callback);
    void GoOnAfterPurchase(const List<Ptr<WrestlerItem>>& wrestlers, const MessageCallback& callback);
    Routine IE_ContinueAfterUpsell(List<Ptr<WrestlerItem>> wrestlers, MessageCallback callback);

    RoutineHandle CR_ContinueAfterUpsell;
};
