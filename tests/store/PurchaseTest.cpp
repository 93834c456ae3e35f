#include "app/profile/PlayerInfoScript.h"
#include "net/ICMultiplayer.h"
#include "net/SQSettings.h"
#include "store/purchase/LKIAPManager.h"
#include "store/StoreEvents.h"
#include "tests/support/Game.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

// Whoever pays gets it, once: screens wait for the credit, and a payment that was not credited is not lost.
TEST(Purchases, AreCreditedOnceAndNeverLost)
{
    Game game;
    SQSettings::Init();
    SceneObject::Make("Hub").AddComponent<ICMultiplayer>();
    SceneObject::Make("Player").AddComponent<PlayerInfoScript>();
    LKIAPManager& store = *LKIAPManager::Instance();
    std::vector<std::string> events;
    ICMultiplayerEvent::onPurchaseCredited += [&](const std::string& package, const std::string& offer, const std::string&) {
        events.push_back("credited " + package + " " + offer);
    };
    store.onCurrencyRewarded += [&](bool isOwn) { events.push_back(isOwn ? "rewarded" : "rewarded late"); };
    store.onPurchaseRequestComplete += [&](PurchaseResult result) { events.push_back(NameOf(result)); };
    const auto buy = [&] {
        events.clear();
        store.PurchaseProduct("cash_suitcase", "Cash_Suitcase", "Offer_Suitcase");
        store.PurchaseProduct("cash_suitcase", "Cash_Suitcase", "Offer_Suitcase"); // pressed twice
        game.Run(65);
    };
    const auto gold = [&] { return game.server.player["currencies"]["HardCurrency"].To<int>(); };
    const int before = gold();

    buy();
    EXPECT_THAT(events, ElementsAre("credited Cash_Suitcase Offer_Suitcase", "rewarded", "Succeeded"));
    EXPECT_EQ(gold(), before + 210); // with the prize of a VIP level

    Services::Get().purchases.result = PurchaseResult::Canceled;
    buy();
    EXPECT_THAT(events, ElementsAre("Canceled"));
    Services::Get().purchases.result = PurchaseResult::Succeeded;

    game.server.Fail("ic_billing/credit_purchase/", Fault::Cut, 1); // credited, but the game does not hear of it
    buy();
    EXPECT_THAT(events, ElementsAre("Failure"));
    events.clear();
    store.Init();
    store.Init(); // by another screen
    game.Run(1);
    EXPECT_THAT(events, ElementsAre("credited Cash_Suitcase Offer_Suitcase", "rewarded late"));
    EXPECT_EQ(gold(), before + 410);
    EXPECT_TRUE(Services::Get().purchases.Uncredited().empty());
    ICMultiplayerEvent::onPurchaseCredited.Clear();
}
