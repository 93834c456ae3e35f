#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/scene/Instantiate.h"
#include "net/ICMultiplayer.h"
#include "net/SQSettings.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/OpenPayments.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/StoreEvents.h"
#include "tests/support/Game.h"
#include "tests/support/SampleTables.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

// The game's purchases alone, with the server behind them.
class Purchases : public testing::Test, public Game {
public:
    static constexpr const char* kCredit = "ic_billing/credit_purchase/";
    static constexpr int kAlways = 1000;

    Purchases()
    {
        SQSettings::Init();
        SceneObject::Make("Hub").AddComponent<ICMultiplayer>();
        SceneObject::Make("Player").AddComponent<PlayerInfoScript>();
        Buy(); // so that the server knows the offer
        Seconds(65);
    }
    ~Purchases() override { ICMultiplayerEvent::onPurchaseCredited.Clear(); }

    static PurchaseStore& Platform() { return Services::Get().purchases; }
    static void Buy() { LKIAPManager::Instance()->PurchaseProduct("cash_suitcase", "Cash_Suitcase", "Offer_Suitcase"); }
    // What the game knew is gone, what it wrote down is not.
    void EndGame()
    {
        DestroyNow(&LKIAPManager::Instance()->GetObject());
        Seconds(65);
    }
    void StartGame()
    {
        LKIAPManager::Instance()->Init();
        Seconds(65);
    }
    int Credits() { return server.Player()["offers"]["Offer_Suitcase"]["bought"].To<int>(); } // handed over
    int Payments() { return server.Player()["credited"].Count() + Platform().Uncredited().Count(); }
};

// Whoever pays gets it, once: screens wait for the credit.
TEST_F(Purchases, TellScreensInOrder)
{
    std::vector<std::string> events;
    ICMultiplayerEvent::onPurchaseCredited += [&](const std::string& package, const std::string& offer, const std::string&) {
        events.push_back("credited " + package + " " + offer);
    };
    LKIAPManager& store = *LKIAPManager::Instance();
    store.onCurrencyRewarded += [&](bool isOwn) { events.push_back(isOwn ? "rewarded" : "rewarded late"); };
    store.onPurchaseRequestComplete += [&](PurchaseResult result) { events.push_back(NameOf(result)); };
    Buy();
    Seconds(65);
    EXPECT_THAT(events, ElementsAre("credited Cash_Suitcase Offer_Suitcase", "rewarded", "Succeeded"));
    events.clear();
    server.Fail(kCredit, Fault::Cut, kAlways);
    Buy();
    Seconds(65);
    server.Heal();
    store.Init();
    store.Init(); // by another screen
    Seconds(15);
    EXPECT_THAT(events, ElementsAre("Failure", "credited Cash_Suitcase Offer_Suitcase", "rewarded late"));
}

// Instead of its price, a product says how far its payment is.
TEST_F(Purchases, AreSeenWhereTheProductIsSold)
{
    LKIAPManager& store = *LKIAPManager::Instance();
    store.GetProductInfoWithCallback("cash_suitcase", {});
    Seconds(1);
    const Ptr<ZQXIAPProduct> product = LKIAPManager::GetProductDetail("cash_suitcase");
    ASSERT_TRUE(product);
    const std::string price = product->priceFormatted;
    Platform().asksSomebody = true;
    Buy();
    Seconds(1);
    EXPECT_EQ(product->priceFormatted, ZQXLocalization::Get("!!PRICE_WAITS"));
    EXPECT_EQ(product->Price(), price);
    int news = 0;
    OpenPayments::changed += [&] { ++news; };
    store.GetAllProductData({"cash_suitcase"}, /*useLoadingVisual=*/false);
    Seconds(1);
    OpenPayments::changed.Clear();
    EXPECT_EQ(news, 0) << "the shop of currencies would ask again and again, and build its tiles anew each time";
    EXPECT_EQ(product->priceFormatted, ZQXLocalization::Get("!!PRICE_WAITS"));
    server.Fail(kCredit, Fault::WithStatus(500), kAlways);
    Platform().AgreeToAll();
    Seconds(1);
    EXPECT_EQ(product->priceFormatted, ZQXLocalization::Get("!!PRICE_PAID"));
    server.Heal();
    Seconds(15);
    EXPECT_EQ(product->priceFormatted, price);
    EXPECT_TRUE(Platform().Noted().empty());
}

// Whoever has asked for a month of membership doesn't pay for its year as well.
TEST_F(Purchases, OfOneMembershipWaitForEachOther)
{
    LoadSampleTables();
    LKIAPManager& store = *LKIAPManager::Instance();
    Platform().asksSomebody = true;
    for (const char* product : {"subs_silver_month", "subs_silver_year", "subs_gold_year"}) {
        store.PurchaseProduct(product, "", "");
        Seconds(2);
    }
    List<std::string> asked;
    for (const PurchaseStore::Purchase& purchase : Platform().Noted()) asked.Add(purchase.productId);
    EXPECT_THAT(asked, ElementsAre("subs_silver_month", "subs_gold_year"));
}

// Wherever it is cut, one payment and one credit are left in the end.
TEST_F(Purchases, EndWithOnePaymentAndOneCreditWhereverTheyAreCut)
{
    const struct {
        const char* cut;
        std::function<void()> purchase;
    } cases[] = {
        {"nowhere", [&] { Buy(); }},
        {"before the payment, by the platform's store",
            [&] {
                Platform().result = PurchaseResult::Failure;
                Buy();
                Seconds(65);
                Platform().result = PurchaseResult::Succeeded;
                Buy();
            }},
        {"before the payment, by the player",
            [&] {
                Platform().result = PurchaseResult::Canceled;
                Buy();
                Seconds(65);
                Platform().result = PurchaseResult::Succeeded;
                Buy();
            }},
        {"while somebody else has to agree",
            [&] {
                Platform().asksSomebody = true;
                Buy();
                Seconds(65);
                Platform().asksSomebody = false;
                Platform().AgreeToAll();
            }},
        {"while somebody else has to agree, and he buys it again and again",
            [&] {
                Platform().asksSomebody = true;
                for (int press = 0; press < 3; ++press) {
                    Buy();
                    Seconds(5);
                }
                Platform().asksSomebody = false;
                Buy();
                Seconds(5);
                Platform().AgreeToAll();
            }},
        {"while somebody else has to agree, and does so during another purchase",
            [&] {
                Platform().asksSomebody = true;
                Buy();
                Seconds(5);
                Platform().asksSomebody = false;
                Platform().result = PurchaseResult::Canceled;
                LKIAPManager::Instance()->PurchaseProduct("cash_pocket", "Cash_Pocket", "");
                Platform().AgreeToAll();
                Seconds(5);
                Platform().result = PurchaseResult::Succeeded;
                EXPECT_TRUE(Platform().Uncredited().empty()) << "without a new start";
            }},
        {"before the credit, as the server is in trouble, and he buys it again",
            [&] {
                server.Fail(kCredit, Fault::WithStatus(503), 20);
                Buy();
                Seconds(17);
                Buy();
                server.Heal();
                Seconds(30);
                EXPECT_TRUE(Platform().Uncredited().empty()) << "without a new start";
            }},
        {"while somebody else has to agree, and the game ends",
            [&] {
                Platform().asksSomebody = true;
                Buy();
                Seconds(65);
                Platform().asksSomebody = false;
                EndGame();
                Platform().AgreeToAll();
            }},
        {"after the payment, as the game ends",
            [&] {
                Buy();
                EndGame();
            }},
        {"before the credit, as the network fails",
            [&] {
                server.Fail(kCredit, Fault::NoReply, 2);
                Buy();
            }},
        {"before the credit, as the network fails and the game ends",
            [&] {
                server.Fail(kCredit, Fault::NoReply, 2);
                Buy();
                Seconds(5);
                EndGame();
            }},
        {"after the credit, as the reply is lost",
            [&] {
                server.Fail(kCredit, Fault::Cut, 1);
                Buy();
            }},
        {"after the credit, as the reply is lost and the game ends",
            [&] {
                server.Fail(kCredit, Fault::Cut, 1);
                Buy();
                Seconds(5);
                EndGame();
            }},
        {"by a second press",
            [&] {
                Buy();
                Buy();
            }},
        {"by a start during the purchase",
            [&] {
                Buy();
                LKIAPManager::Instance()->Init();
            }},
        {"by two starts at once",
            [&] {
                server.Fail(kCredit, Fault::NoReply, 2);
                Buy();
                Seconds(65);
                LKIAPManager::Instance()->Init();
                LKIAPManager::Instance()->Init();
            }},
    };
    for (const auto& c : cases) {
        const int credits = Credits(), payments = Payments();
        c.purchase();
        Seconds(65);
        StartGame();
        EXPECT_EQ(Payments(), payments + 1) << "cut " << c.cut;
        EXPECT_EQ(Credits(), credits + 1) << "cut " << c.cut;
        EXPECT_TRUE(Platform().Uncredited().empty()) << "cut " << c.cut;
    }
}
