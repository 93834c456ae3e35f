#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/ui/Text.h"
#include "items/RewardEntry.h"
#include "store/offers/OffersDataManager.h"
#include "store/offers/StockCheck.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/screen/ContextualUpsellPopupController_R45.h"
#include "store/screen/HomeOffersPopupController.h"
#include "store/screen/OfferBox.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/StoreEvents.h"
#include "store/tiles/PackSigns.h"
#include "store/vip/PlayerSubscriptions.h"
#include "tests/app/HomeFixture.h"
#include "ui/stack/UIManager.h"

// The popups that show one offer.
class OfferPopups : public HomeSuite {
public:
    OfferPopups() { game.comparesPurse = false; } // who is poor here is so by hand
    static Ptr<OffersData> Suitcase() { return OffersDataManager::Instance().GetData("Offer_Suitcase"); }
    static Ptr<SidebarLinkData> LinkTo(const std::string& offer)
    {
        const Ptr<SidebarLinkData> link = New<SidebarLinkData>();
        link->ID = "sbl_" + offer;
        link->Type = SidebarLinkType::Offer;
        link->OfferId = offer;
        link->TypeOfLayout = 1;
        link->ExtraValue = 300;
        link->VFX = "FireWork";
        link->Cooldown = 5;
        return link;
    }
};

static std::string Sizes(const List<List<float>>& rows)
{
    std::string text;
    for (const List<float>& row : rows) {
        for (const float scale : row) text += scale == 1 ? "1 " : scale < 1.4f ? "1.3 " : "1.5 ";
        text += "| ";
    }
    return text;
}

TEST(StoreConfirm, RewardsStandOutInRowsOfThree)
{
    const struct {
        int rewards, highlights, gifts;
        const char* rows;
    } cases[] = {
        {1, 0, 0, "1.5 | "},
        {2, 0, 0, "1.3 1.3 | "},
        {5, 1, 0, "1.5 | 1 1 1 | 1 | "},
        {3, 0, 0, "1 1 1 | "},
        {2, 2, 1, "1.3 1.3 | 1 | "},
    };
    for (const auto& c : cases)
        EXPECT_EQ(Sizes(StoreConfirmModals::ArrangeRewards(c.rewards, c.highlights, c.gifts)), c.rows) << c.rewards << c.highlights;
}

TEST_F(OfferPopups, AskBeforeAPurchaseAndGreetAtHome)
{
    ASSERT_TRUE(Until([] { return bool(Suitcase()); }, 600));
    bool isConfirmed = false;
    StoreConfirmModals::Instance()->Show([&](bool confirmed, const Ptr<OffersData>&) { isConfirmed = confirmed; }, Suitcase(), nullptr);
    Settle();
    Picture("Confirm");
    Press("Panel/Buy");
    EXPECT_TRUE(Until([&] { return isConfirmed; }, 300));
    Settle();
    StoreConfirmModals::Instance()->ShowConversion(StoreDataManager::Instance().GetData("Coins_Jar"), [](bool) {});
    Settle();
    Picture("Conversion");
    StoreConfirmModals::Instance()->OnClickOffersClose();
    Settle();

    UIManager::Instance()->QueuePush(HomeOffersPopupController::templateName,
        New<ScreenInfo>(ScreenInfo{{"currentOffer", LinkTo("Offer_Suitcase")}, {"trigger_point", std::string("manual")}}));
    ASSERT_TRUE(Reaches(HomeOffersPopupController::templateName, 300));
    Settle();
    Picture("HomeOffer");
    EXPECT_EQ(server.CountRequests("offers/offer_sbl_seen/"), 1);
    UIManager::Instance()->TopScreen()->Back();
    EXPECT_TRUE(Until([] { return TopScreen() != HomeOffersPopupController::templateName; }, 300));
}

// The popup closes also when the price leads on to what is missing.
TEST_F(OfferPopups, WhoIsTooPoorAtHomeFindsItOpenAgain)
{
    ASSERT_TRUE(Until([] { return bool(OffersDataManager::Instance().GetData("Offer_Barrow")); }, 600));
    PlayerInfoScript::Resources().SetCurrency("HardCurrency", 1);
    UIManager::Instance()->QueuePush(HomeOffersPopupController::templateName,
        New<ScreenInfo>(ScreenInfo{{"currentOffer", LinkTo("Offer_Barrow")}, {"trigger_point", std::string("manual")}}));
    ASSERT_TRUE(Reaches(HomeOffersPopupController::templateName, 300));
    Settle();
    As<HomeOffersPopupController>(UIManager::Instance()->TopScreen())->OnClickOffersBuy();
    ASSERT_TRUE(Reaches(ContextualUpsellPopupController_R45::templateName, 300));
    Settle();
    GoBack();
    EXPECT_TRUE(Reaches("frontEnd_main_menu_root"));
}

// A refusal of one offer must not leave anything that a later answer about another one could buy.
TEST_F(OfferPopups, AStockCheckThatFailsEndsThere)
{
    int bought = 0;
    server.Answer("offers/check_stock/", R"([7053, -27001])");
    CheckStock("Offer_Suitcase", [&](bool isInStock) { bought += isInStock; });
    Seconds(3);
    ICMultiplayerEvent::CheckIAPOfferEvent();
    EXPECT_EQ(bought, 0);
}

TEST_F(OfferPopups, ABoxAdvertisesAnOffer)
{
    ASSERT_TRUE(Until([] { return bool(Suitcase()); }, 600));
    const Ref<SceneObject> box = Instantiate(Template::Load("Prefabs/Home/OfferBox"));
    OfferBox& offer = *box->GetComponent<OfferBox>();
    offer.Populate(Ptr<SidebarLinkData>());
    EXPECT_FALSE(offer.rootObj->IsActiveItself());
    offer.Populate(LinkTo("Offer_Breakfast"));
    EXPECT_TRUE(offer.rootObj->IsActiveItself());
    EXPECT_EQ(offer.newPriceTxt->GetText(), "1,000");
    offer.Populate(PlayerInfoScript::Subscriptions().GetPlayerSubsData("Silver"));
    EXPECT_TRUE(Until([&] { return offer.newPriceTxt->GetText() == "$4.99 a month"; })) << offer.newPriceTxt->GetText();
}

TEST(Packs, CountDownToTheEndOfTheirSale)
{
    TestRun run;
    const DateTime now{2024, 3, 4, 11, 0, 0, Zone::Utc};
    TFUtils::UpdateServerTime(now);
    PackOffer pack;
    pack.currencyCount = 1000;
    pack.saleCount = 1200;
    pack.sale = true;
    EXPECT_EQ(pack.TimeLeftText(), "");
    pack.saleEndDate = now + Duration::FromSeconds(2 * 86400 + 5 * 3600 + 62);
    EXPECT_EQ(pack.TimeLeftText(), "53:01:02");
    EXPECT_EQ(pack.GetCurrencyCount(), 1200);
    pack.saleEndDate = now;
    EXPECT_TRUE(pack.HasEnded());
    PackSigns().Tick(pack);
    EXPECT_EQ(pack.GetCurrencyCount(), 1000);
}
